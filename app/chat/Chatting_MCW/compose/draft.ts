// What stands in the compose bar of a conversation. Every change is kept on the phone at once.
import { onBeforeUnmount, type Ref, ref } from 'vue';
import { LocalConversationDraft_CreateOrUpdate } from '../../Chatting_MCS/drafts';
import { LocalConversationDraftMessage } from '../../Chatting_MCS/tables';

/** The fields that are open. A sending may outlast its screen, and then meets the field of a later visit. */
const fields = new Map<number, { Message: Ref<string> }>();

const stored = async (Id: number): Promise<string> =>
  (await LocalConversationDraftMessage.firstOrEmpty((q) => q.where('Id', '=', Id))).Message;

export function useDraft(Id: number) {
  const Message = ref('');
  const mine = { Message };
  fields.set(Id, mine);
  onBeforeUnmount(() => fields.get(Id) === mine && fields.delete(Id));
  const keep = (text: string) => LocalConversationDraft_CreateOrUpdate({ Id, Message: text });
  return {
    Message,
    OnChange_Message: keep,
    async showDraft() {
      const text = await stored(Id);
      Message.value ||= text;
    },
    /** Takes away what has been sent; what was typed behind it meanwhile stays. */
    async forget(sent: string) {
      const field = fields.get(Id)?.Message;
      const text = field?.value || (await stored(Id));
      if (!text.startsWith(sent)) return;
      const rest = text.slice(sent.length).trimStart();
      if (field) field.value = rest;
      await keep(rest);
    },
  };
}
