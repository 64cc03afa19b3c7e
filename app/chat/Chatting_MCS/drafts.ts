// What the user writes in a conversation: the words in the field, and the texts that the server may not have yet. It
// outlives the screen, and the store follows every step, so that the app may end at any moment.
import { computed, ref, shallowRef } from 'vue';
import { now } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { type LocalConversationDraftMessageRec, LocalConversationSentTextRec } from './records';
import { LocalConversationMessageWrapper_SendText } from './sending';
import { LocalConversationDraftMessage, LocalConversationSentText } from './tables';

export const notSent = 'Je bericht is niet verstuurd.';

type Text = LocalConversationSentTextRec;
type Quote = Pick<
  Text,
  | 'ReplyMsgGUID'
  | 'ReplyMsgDescription'
  | 'ReplyMsgFileURL'
  | 'ReplyMsgUser'
  | 'ReplyMsgMessageType'
  | 'ReplyMsgFilename'
>;
interface Sender {
  IsFirstMessage: boolean;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** The texts that came back and still stand untouched, each on lines of its own, and what was typed behind them. */
function split(words: string, returned: readonly Text[]) {
  const texts: Text[] = [];
  let typed = words;
  for (const text of returned) {
    if (!`${typed}\n`.startsWith(`${text.Message}\n`)) continue;
    texts.push(text);
    typed = typed.slice(text.Message.length + 1);
  }
  return { texts, typed };
}
/** Before what was typed since. */
const backInField = (texts: readonly Text[], ...typed: string[]) =>
  [...texts.map((text) => text.Message), ...typed].filter(Boolean).join('\n');

function createWriting(Id: number) {
  /** What stands in the field. */
  const Message = ref('');
  /** The oldest first; one goes at a time. */
  const onTheirWay = shallowRef<readonly Text[]>([]);
  /** Texts that came back into the field. With the very same words they keep their GUID, and are taken once. */
  const returned = shallowRef<readonly Text[]>([]);
  const inField = () => split(Message.value, returned.value);
  let isSending = false;

  async function open() {
    const [draft, texts] = await Promise.all([
      LocalConversationDraftMessage.firstOrEmpty((q) => q.where('Id', '=', Id)),
      // in the field's order: those that the app's end cut off come before all else
      LocalConversationSentText.rows((q) =>
        q.where('ConversationId', '=', Id).orderBy('IsReturned').orderBy('Place'),
      ),
    ]);
    const cutOff = texts.filter((text) => !text.IsReturned);
    returned.value = texts;
    Message.value = backInField(cutOff, draft.Message, Message.value);
    writing.wasCutOff = cutOff.length > 0;
    if (writing.wasCutOff) await keep();
  }

  /** Answers the texts on their way that are now safe from the app's end. */
  const keep = () =>
    transaction(async (within) => {
      const kept = onTheirWay.value;
      const rows = [...returned.value.map((text) => ({ ...text, IsReturned: true })), ...kept];
      // in this order, without waiting for each other: the text that goes next waits for them
      await Promise.all([
        LocalConversationDraftMessage.createOrUpdate({ Id, Message: Message.value }, within),
        LocalConversationSentText.delete({ ConversationId: Id }, within),
        LocalConversationSentText.createOrUpdateAll(
          rows.map((text, Place) => ({ ...text, Place })),
          within,
        ),
      ]);
      return kept;
    });

  /** Those behind one that failed come back with it: they would overtake it. */
  function comeBack() {
    const texts = onTheirWay.value;
    onTheirWay.value = [];
    returned.value = [...texts, ...returned.value];
    Message.value = backInField(texts, Message.value);
  }

  async function sendOne(text: Text, sender: Sender): Promise<string> {
    const { GUID, ConversationId, Place: _place, CreatedOn: _on, IsReturned: _is, ...content } = text;
    const { Result, ErrorMessage } = await LocalConversationMessageWrapper_SendText({
      ...{ ...content, ...sender, GroupImageGUID: '' },
      ...{ LocalConversationId: ConversationId, ConversationMessageGUID: GUID },
    });
    if (Result) onTheirWay.value = onTheirWay.value.slice(1);
    else comeBack();
    return Result ? '' : ErrorMessage || notSent;
  }

  async function sendAll(first: Sender): Promise<string> {
    let [failure, sender] = ['', first];
    isSending = true;
    try {
      await writing.opened;
      let kept: readonly Text[];
      do {
        kept = await keep();
        if (kept.length === 0) continue;
        failure = await sendOne(kept[0], sender);
        if (!failure) sender = { ...sender, IsFirstMessage: false };
      } while (kept.length > 0 || onTheirWay.value.length > 0);
      return failure;
    } catch (error) {
      comeBack();
      throw error;
    } finally {
      isSending = false;
    }
  }

  const writing = {
    Message,
    onTheirWay,
    returned,
    opened: Promise.resolve(),
    /** The app ended while texts were on their way. They stand in the field, though they may have arrived. */
    wasCutOff: false,
    open,
    /** The message that the last text in the field answered when it was sent, or "". */
    lastQuoted: computed(() => {
      const { texts, typed } = inField();
      return (!typed.trim() && texts.at(-1)?.ReplyMsgGUID) || '';
    }),
    /** Rises when the last text that came back, whose quote stands above the field, has arrived after all. */
    timesTakenOut: ref(0),

    /** The user changes the field: a text that no longer stands there as it was sent is a new one. */
    async change(words: string) {
      Message.value = words;
      await writing.opened; // which puts the draft before it
      const { texts } = inField();
      if (texts.length === returned.value.length)
        return LocalConversationDraftMessage.createOrUpdate({ Id, Message: Message.value });
      returned.value = texts;
      await keep();
    },

    /**
     * Empties the field and sends what stood there; the quote goes with the last of it. Ends when nothing is on its
     * way any more, and answers why texts came back, or "". Behind earlier ones it answers undefined at once.
     */
    async send(quote: Quote, sender: Sender): Promise<string | undefined> {
      const { texts, typed } = inField();
      const isOtherQuote = quote.ReplyMsgGUID && quote.ReplyMsgGUID !== texts.at(-1)?.ReplyMsgGUID;
      const fresh = typed.trim() || (isOtherQuote && texts.pop()?.Message);
      if (fresh) {
        const text = { GUID: crypto.randomUUID(), ConversationId: Id, Message: fresh, ...quote };
        texts.push(LocalConversationSentTextRec(text));
      }
      const leaving = { CreatedOn: now(), IsReturned: false };
      Message.value = '';
      returned.value = [];
      onTheirWay.value = [...onTheirWay.value, ...texts.map((text) => ({ ...text, ...leaving }))];
      if (!isSending) return sendAll(sender);
      await keep();
    },

    /** Texts that have arrived after all leave the field. */
    async takeOut(hasArrived: (GUID: string) => boolean) {
      if (!returned.value.some(({ GUID }) => hasArrived(GUID))) return;
      const { texts, typed } = inField();
      returned.value = texts.filter(({ GUID }) => !hasArrived(GUID));
      Message.value = backInField(returned.value, typed);
      if (hasArrived(texts.at(-1)?.GUID ?? '')) writing.timesTakenOut.value += 1;
      await keep();
    },

    /** What stands in the field beside the texts that came back. */
    typed: () => inField().typed,
    /** What was typed went another way, with a file. */
    async giveAway(words: string) {
      const { texts, typed } = inField();
      if (typed !== words) return; // the user writes on
      Message.value = backInField(texts);
      await keep();
    },

    /**
     * The last text that came back no longer answers this message, whatever was typed behind it. Alone in the field it
     * answers none any more, also when this quote was chosen in the place of its own.
     */
    async dropQuote(ReplyMsgGUID: string) {
      if (returned.value.at(-1)?.ReplyMsgGUID !== ReplyMsgGUID && !writing.lastQuoted.value) return;
      returned.value = returned.value.slice(0, -1);
      await keep();
    },
  };
  return writing;
}
type Writing = ReturnType<typeof createWriting>;

const writings = new Map<number, Writing>();

/** What the user writes in a conversation, the same for every screen that shows it. */
export function writingIn(ConversationId: number): Writing {
  const known = writings.get(ConversationId);
  if (known) return known;
  const writing = createWriting(ConversationId);
  writings.set(ConversationId, writing);
  writing.opened = writing.open();
  return writing;
}
/** For a logout: the store keeps it for the same user's next sign-in. */
export const forgetWriting = (): void => writings.clear();

/** Keeps what stands in the compose bar of a conversation. */
export const LocalConversationDraft_CreateOrUpdate = async (
  draft: LocalConversationDraftMessageRec,
): Promise<void> =>
  writings.get(draft.Id)?.change(draft.Message) ?? LocalConversationDraftMessage.createOrUpdate(draft);

export async function LocalConversationDraft_Delete(LocalConversationDraftId: number): Promise<void> {
  await writings.get(LocalConversationDraftId)?.change('');
  await LocalConversationDraftMessage.delete({ Id: LocalConversationDraftId });
}
