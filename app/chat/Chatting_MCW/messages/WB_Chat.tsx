/*
 * Shows one conversation and keeps it up to date while it is open. LoadList fills the list, whose
 * pages are drawn as ChatPage blocks; arrivals, syncs and commands of the host then change that
 * same list. What they add goes through welcome, which either scrolls down or raises the counter,
 * and has unread messages marked as read. Older messages come from the phone first, and from
 * bringMissing when the phone has none.
 */
import { defineComponent, nextTick, onBeforeUnmount, ref, shallowRef, watch } from 'vue';
import { askAgain, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { WB_LoadMore } from '#app/libraries/DOvuri_Pat/WB_LoadMore';
import { OpenTransaction } from '#app/monitoring/VO_KT_Logs_BL/transactions';
import {
  boolean,
  currentUserId,
  integer,
  isNullDateTime,
  logError,
  longInteger,
  startingAt,
  text,
} from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isVisible, onVisible } from '#app/platform/phone/visibility';
import { onArrival, onSynced } from '../../Chatting_MCS/arrivals';
import { writingIn } from '../../Chatting_MCS/drafts';
import { bringMessages } from '../../Chatting_MCS/pieces';
import { GetLocalConversationById } from '../../Chatting_MCS/queries';
import { LocalConversationMessageWrapper_MarkAsRead } from '../../Chatting_MCS/reading';
import { type LocalConversationMessageRec, LocalConversationRec } from '../../Chatting_MCS/records';
import { ConversationType } from '../../Chatting_MCS/staticLists';
import { ApplicationId } from '../application';
import { batchesIn } from '../attachments/batches';
import type { ChatRec } from '../records';
import * as server from '../serverActions';
import { useSlowWork } from '../slow';
import { elementIdOf, type LineTaps } from './ChatLine';
import { ChatPage } from './ChatPage';
import { chatList, isOwn, isUnread } from './chatList';
import { JumpToBottom } from './JumpToBottom';
import type { Line } from './lines';
import { useLoading } from './loading';
import './messages.css';
import { useMessageOptions } from './options';
import { GetUnreadMessages } from './queries';
import { placeLeftIn, useScrolling } from './scrolling';
import { closeFirstLoad } from './timing';

/** How the host brings changes into the list. */
export interface ChatCommands {
  handler_Screen_NewMessagesToShow(): Promise<void>;
  handler_Screen_RefreshReadingReadEvents(): Promise<void>;
  /**
   * Messages that quote this one are read again too; an id that matches nothing in the list
   * changes nothing.
   */
  handler_Screen_UpdateMessage(id: string): Promise<void>;
  handler_OnSyncComplete(): Promise<void>;
  handler_ScrollDOWN(): void;
}

/** The messages of one conversation, from the phone's own tables. */
export const WB_Chat = defineComponent({
  name: 'WB_Chat',
  props: {
    ...inputs({
      LocalConversationId: longInteger,
      NumberRecordsPerPage: startingAt(integer, 25),
      IsUserPartOfConversation: boolean,
      IsPartnerGone: boolean,
      IsOnline: boolean,
      DesktopApplicationId: text,
      PushNotificationTypeId: integer,
      ScrollToElementId: text,
      /** Begins where the reader left this conversation. */
      IsReturning: boolean,
    }),
    OnReadyEvent: event(),
    ReplyMsg: event<[LocalMessageConversationId: string]>(),
    OpenCollage: event<[LocalGroupImageGuidCollage: string]>(),
    ConversationMessageInfoClick:
      event<[MessageIdentifier: string, MessageTypeId: number, ElementId: string]>(),
    FileOpen: event<[LocalConversationMessageId: string, IsOpen: boolean, ElementId: string]>(),
  },
  setup(props, { expose }) {
    const OpenTransactionTimestamp = OpenTransaction();
    const { own, raise, alive, later } = useBlock(props, { OnInitialize: LoadList });
    // The list, the texts being written and the scrolling take the conversation id once, during
    // setup, so another conversation needs a new instance of this block.
    const list = chatList(own.LocalConversationId, own.NumberRecordsPerPage);
    const writing = writingIn(own.LocalConversationId);
    const conversation = shallowRef(LocalConversationRec());
    const { state, inPlaceOfMessages, Handler_LoadFailed } = useLoading(LoadList);
    const paging = useSlowWork();
    const NewMessagesCounter = ref(0);
    const rows = ref<HTMLElement>();
    // The count that was kept makes the first load large enough to hold the old place: with a
    // count of 60 and pages of 25, list.load reads 60 rows. Without a place it reads the usual
    // page.
    const before = own.IsReturning ? placeLeftIn(own.LocalConversationId) : undefined;
    const { IsScrolledDown, IsGliding, ...scrolling } = useScrolling(rows, own.LocalConversationId);
    // The status stays hidden until the server has answered. When a failed request yields no
    // value, the earlier answer remains in force.
    const GetPrivacySetting_1on1MessageStatus = useSource(
      { Server_ShowMessageStatus: false },
      async (): Promise<{ Server_ShowMessageStatus: boolean }> =>
        (await server
          .GetPrivacySetting_1on1MessageStatus({})
          .catch(askAgain(later, GetPrivacySetting_1on1MessageStatus.refresh))) ??
        GetPrivacySetting_1on1MessageStatus.data,
    );

    const isEmpty = () => list.lines.value.length === 0;
    const bringMissing = () =>
      bringMessages({
        ConversationId: own.LocalConversationId,
        ApplicationId,
        DesktopApplicationId: own.DesktopApplicationId,
      });

    async function LoadList() {
      state.value = 'loading';
      try {
        // A conversation that is not on the phone gives no row; the empty record then stands in,
        // so that the steps below can read its fields.
        const [row = LocalConversationRec()] = await Promise.all([
          GetLocalConversationById(own.LocalConversationId),
          list.load(before?.count),
        ]);
        conversation.value = row;
        // An empty list beside a known last message means that the phone lacks the messages, not
        // that there are none. They are fetched, and the list is read a second time.
        if (list.ChatList.value.length === 0 && !isNullDateTime(row.LastMessageDateTime)) {
          await bringMissing();
          await list.load();
        }
        state.value = 'ready';
        // The rows must be in the page before the list can move to the place where the reader
        // left.
        await nextTick();
        if (before) scrolling.moveTo(before);
        // Counted before markRead runs, as afterwards these messages would no longer be unread and
        // the figure for the log would be lost.
        const AmountNewMessages = await GetUnreadMessages(own.LocalConversationId);
        closeFirstLoad(OpenTransactionTimestamp, {
          UserId: currentUserId(),
          StoreId: row.StoreId,
          AmountMessages: list.ChatList.value.length,
          AmountNewMessages,
          AmountConversationParticipants: row.NumberParticipants,
        });
        await Promise.all([AmountNewMessages && markRead(), raise(props.OnReadyEvent)]);
        // The block may have been closed during the waits above.
        if (alive()) await askIsHealed(row.Id);
      } catch (error) {
        await Handler_LoadFailed(error);
        // The host hears that the block is ready after a failure as well, so it does not keep
        // waiting for a list that did not load.
        await raise(props.OnReadyEvent);
      }
    }
    // An id of 0, as when there is no conversation row, skips the question to the server.
    const askIsHealed = (ConversationId: number) =>
      ConversationId &&
      server.ConversationUserLastAction_GetIsHealedByConvId({ ConversationId }).catch(unlessUnreachable);

    let tellingAgain: ReturnType<typeof later>;
    /** Only what the user has before them counts as read. Whoever wrote it waits for the mark: a lost one is told again. */
    async function markRead(wait = 5000) {
      const { LocalConversationId, IsOnline, DesktopApplicationId } = own;
      // At most one repeat is waiting: a new call takes its place and begins again with the short
      // wait.
      clearTimeout(tellingAgain);
      // Nothing is marked while the app is out of sight. This also ends a series of repeats;
      // markUnread takes it up again when the app becomes visible.
      if (!isVisible() || !alive()) return;
      const { Result } = await LocalConversationMessageWrapper_MarkAsRead({
        LocalConversationId,
        IsOnline,
        ApplicationId,
        DesktopApplicationId,
      });
      // Each repeat waits three times as long as the one before: 5 seconds, then 15, then 45.
      if (!Result) tellingAgain = later(() => markRead(3 * wait), wait);
    }
    const markUnread = async () => (await GetUnreadMessages(own.LocalConversationId)) && markRead();

    async function welcome(added: ChatRec[]) {
      if (added.length === 0) return;
      // The user's own messages are not news to them: of three added, one of them their own, the
      // counter gets two.
      const others = added.filter((message) => !isOwn(message)).length;
      if (IsScrolledDown.value) scrolling.ScrollDOWN();
      else NewMessagesCounter.value += others;
      // Both steps are conditional: own or automatic messages alone cause no marking, and the host
      // is told only when the reader is at the bottom.
      await Promise.all([
        added.some(isUnread) && markRead(),
        IsScrolledDown.value && raise(props.OnReadyEvent),
      ]);
    }

    async function Handler_Arrival(messages: LocalConversationMessageRec[]) {
      const added = await list.takeArrived(messages);
      // The message was taken straight from the server's answer, so it is read once more from the
      // phone's tables, which may know a newer state.
      await Promise.all([welcome(added), ...added.map((one) => list.update(one.ConversationMessageId))]);
      // the list in which it was deleted may have gone since
      const [first, ...others] = messages;
      // takeArrived adds only messages with the status sent, so a single deletion is handled here.
      // The update also refreshes the messages that quote it.
      if (others.length === 0 && first.MessageStatusId === MessageStatus.delete) await list.update(first.Id);
    }

    /** The conversation is open: what a sync brings of it is read like the rest. */
    async function OnSyncComplete() {
      // The sync signal and the host's command may both lead here. The list does its work in turn,
      // so the second call finds the rows already listed and does not count them twice.
      await welcome(await list.catchUp());
      // Covers unread messages that were not new in the list, for which welcome does nothing.
      await markUnread();
    }

    // A second tap during a load is ignored; otherwise two loads would each move the list
    // afterwards.
    const Handler_LoadMoreMessagesClick = () => paging.isRunning() || LoadMoreMessages();
    async function LoadMoreMessages() {
      // The number of lines before the load is also the index of the first older one: with 25
      // lines, index 25.
      const PositionsAdded = list.lines.value.length;
      scrolling.moveBy(1); // stops a list that is still gliding
      await paging.run(async () => {
        // Done when the phone had older messages, or when there are none left to ask for. Only an
        // empty page with more still expected goes on to the server.
        if ((await list.loadMore()) || !list.ShowLoadMore.value) return;
        await bringMissing(); // the phone does not have them yet
        await list.loadMore();
      });
      await nextTick(); // the rows are there, and not painted yet
      scrolling.ScrollListToAddedPositions(PositionsAdded);
    }
    const resetCounter = () => {
      NewMessagesCounter.value = 0;
    };
    function Handler_Jumped() {
      // JumpToBottom gets this as a prop and starts watching the bottom again once it turns false.
      IsGliding.value = true;
      resetCounter();
    }

    const { beside, Handler_Message_OptionClicked, sheet } = useMessageOptions({
      own,
      // A function, because during setup the conversation is still the empty record; the type is
      // known only after LoadList.
      ConversationTypeId: () => conversation.value.ConversationTypeId,
      reply: (message) => raise(props.ReplyMsg, message.ConversationMessageId),
      showInfo: (message) =>
        raise(
          props.ConversationMessageInfoClick,
          message.ConversationMessageId,
          message.ConversationMessageTypeId,
          elementIdOf(message),
        ),
      deleted: list.update,
    });
    // Made once, so a redraw does not give the pages a new object and with it a changed prop.
    const taps: LineTaps = {
      beside,
      options: Handler_Message_OptionClicked,
      file: (message) => raise(props.FileOpen, message.ConversationMessageId, true, elementIdOf(message)),
      collage: (guid) => raise(props.OpenCollage, guid),
    };

    watch([list.ChatList, writing.returned], () => writing.takeOut(list.has));
    // what the user sends brings the list down as it leaves: when it arrives they may be reading further up
    watch(
      () => writing.onTheirWay.value.at(-1),
      (text) => text && scrolling.ScrollDOWN(),
    );
    // Only a rise counts: a second batch that starts scrolls the list down, while one that
    // finishes leaves the reader in place.
    watch(
      () => batchesIn(own.LocalConversationId).filter((batch) => batch.isRunning).length,
      (running, before) => running > before && scrolling.ScrollDOWN(),
    );
    // Runs both ways: at the bottom the new messages are in sight, and on leaving it the count
    // starts from zero.
    watch(IsScrolledDown, resetCounter);
    watch(() => own.ScrollToElementId, scrolling.keepInSight);
    watch(() => own.IsOnline, GetPrivacySetting_1on1MessageStatus.refresh);
    const failed = (error: unknown) => logError('WB_Chat', error);
    // Each of these subscriptions starts right away in setup, and the function it returns becomes
    // the hook that ends it on unmount.
    onBeforeUnmount(onVisible(markUnread));
    onBeforeUnmount(onArrival((messages) => Handler_Arrival(messages).catch(failed)));
    onBeforeUnmount(onSynced((id) => id === own.LocalConversationId && OnSyncComplete().catch(failed)));
    expose({
      handler_Screen_NewMessagesToShow: async () => welcome(await list.takeNewer()),
      handler_Screen_RefreshReadingReadEvents: list.refreshReadMarks,
      handler_Screen_UpdateMessage: list.update,
      handler_OnSyncComplete: OnSyncComplete,
      // whoever reads further up stays there
      handler_ScrollDOWN: () => IsScrolledDown.value && scrolling.ScrollDOWN(),
    } satisfies ChatCommands);

    function page([name, lines]: [string, Line[]]) {
      // A group shows senders and message status regardless of the privacy setting; that setting
      // counts only between two people.
      const isOfTwo = conversation.value.ConversationTypeId === ConversationType.oneOnOne;
      return (
        <ChatPage
          key={name}
          lines={lines}
          readByAll={list.readByAll}
          showsSenders={!isOfTwo}
          ShowMessageStatus={!isOfTwo || GetPrivacySetting_1on1MessageStatus.data.Server_ShowMessageStatus}
          taps={taps}
        />
      );
    }
    const loadMore = () => (
      <div class="load-more-wrapper">
        {paging.isSlow.value ? (
          <WB_Loading_DualRIng />
        ) : (
          <WB_LoadMore Text="Laad meer berichten" LoadMore={Handler_LoadMoreMessagesClick} />
        )}
      </div>
    );
    return () => (
      <div class="chat">
        <JumpToBottom
          NewMessagesCounter={NewMessagesCounter.value}
          IsScrolledDown={IsScrolledDown.value}
          IsGliding={IsGliding.value}
          Jumped={Handler_Jumped}
        />
        <div ref={rows} class="chat-rows">
          {[...list.pages.value].map(page)}
        </div>
        {list.ShowLoadMore.value && loadMore()}
        {isEmpty() && inPlaceOfMessages()}
        {sheet()}
      </div>
    );
  },
});
