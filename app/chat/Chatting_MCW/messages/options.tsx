// The one option sheet of the message list, and what its buttons do.
import { reactive, shallowRef } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { LocalConversationMessageWrapper_Delete } from '../../Chatting_MCS/deleting';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { ApplicationId } from '../application';
import {
  ChatMessageOption_GetActionRequested,
  ChatMessageOption_GetActionSheetCallerId,
} from '../messageOptions';
import type { ChatRec } from '../records';
import { isOwn } from './chatList';
import { Handler_DownloadImage } from './downloading';
import { GetLocalConversationMessagesByGroupImageGUID } from './queries';

/**
 * What the screen around the list supplies. The fields of `own` and the conversation type are read
 * at the moment of use, so the host must keep them current.
 */
interface Host {
  own: {
    LocalConversationId: number;
    DesktopApplicationId: string;
    IsUserPartOfConversation: boolean;
    IsPartnerGone: boolean;
  };
  ConversationTypeId(): number;
  reply(message: ChatRec): unknown;
  showInfo(message: ChatRec): unknown;
  deleted(id: string): unknown;
}

/**
 * What is being deleted, also after the user has left the list and come back. By their groups, of which another picture
 * may come to stand in the list meanwhile, or else by themselves.
 */
const deleting = reactive(new Set<string>());
/**
 * All pictures of a group share one name, so deleting one of them marks the whole group as busy.
 */
const nameOf = ({ GroupImageGUID, ConversationMessageId }: ChatRec) =>
  GroupImageGUID || ConversationMessageId;

export function useMessageOptions(host: Host) {
  // The sheet's number is kept from the click on. A button number means something only for the
  // sheet that was shown, even if the message or conversation changes while it is open.
  const opened = shallowRef<{ message: ChatRec; ActionSheetCallerId: number }>();

  const sheetOf = (message: ChatRec, IsGroupImage: boolean) =>
    ChatMessageOption_GetActionSheetCallerId({
      IsOwnMessage: isOwn(message),
      IsImage: message.ConversationMessageTypeId === MessageType.image,
      IsDocument: message.ConversationMessageTypeId === MessageType.document,
      ConversationTypeId: host.ConversationTypeId(),
      IsGroupImage,
      HasLeft: !host.own.IsUserPartOfConversation,
      IsPartnerGone: host.own.IsPartnerGone,
    });
  // A running deletion goes before the options, so no second one can be started from that row.
  // Undefined means that no sheet fits the message.
  function beside(message: ChatRec, IsGroupImage: boolean) {
    if (deleting.has(nameOf(message))) return 'busy';
    return sheetOf(message, IsGroupImage) ? 'options' : undefined;
  }
  function Handler_Message_OptionClicked(message: ChatRec, IsGroupImage: boolean) {
    opened.value = { message, ActionSheetCallerId: sheetOf(message, IsGroupImage) };
  }
  function Screen_Reset_MessageOption_Vars() {
    opened.value = undefined;
  }
  async function Handler_OptionChosen(ButtonIndex: number) {
    if (!opened.value) return;
    const { message, ActionSheetCallerId } = opened.value;
    const { ConversationMessageId: id, GroupImageGUID } = message;
    // What is needed has been copied above, so the sheet can close before the slow work begins. A
    // second choice then finds nothing opened and stops.
    Screen_Reset_MessageOption_Vars();
    const asked = ChatMessageOption_GetActionRequested(ButtonIndex, ActionSheetCallerId);
    if (asked.IsReply) await host.reply(message);
    if (asked.IsMessageInfo) await host.showInfo(message);
    if (asked.IsDownload) await Handler_DownloadImage(id, '');
    if (asked.IsGroupImageDownload) await Handler_DownloadImage(id, GroupImageGUID);
    if (!asked.IsDelete && !asked.IsGroupDelete) return;
    deleting.add(nameOf(message));
    // The set outlives the screen: without the `finally` a deletion that throws would leave its
    // row busy after the user comes back.
    try {
      await (asked.IsDelete ? deleteMessage(id) : Handler_GroupImageDelete(GroupImageGUID));
    } finally {
      deleting.delete(nameOf(message));
    }
  }
  // Tells whether it succeeded, which the group deletion needs to go on. The host hears of an
  // accepted deletion first, so the list is up to date before the next picture.
  async function deleteMessage(LocalConversationMessageId: string): Promise<boolean> {
    const { LocalConversationId, DesktopApplicationId } = host.own;
    const answer = await LocalConversationMessageWrapper_Delete({
      LocalConversationMessageId,
      LocalConversationId,
      ApplicationId,
      DesktopApplicationId,
    });
    if (isAccepted(answer)) await host.deleted(LocalConversationMessageId);
    return answer.Result;
  }
  /** The first that fails ends it. */
  async function Handler_GroupImageDelete(GroupImageGUID: string) {
    // The pictures are read once, oldest first, without those already deleted or still waited for.
    // Deletions made before a failure are not undone.
    for (const { Id } of await GetLocalConversationMessagesByGroupImageGUID(GroupImageGUID))
      if (!(await deleteMessage(Id))) return;
  }

  // Stays in place while closed, with 0 as the number of no sheet.
  const sheet = () => (
    <WB_ActionSheet
      ActionSheetCallerId={opened.value?.ActionSheetCallerId ?? 0}
      IsOpen={opened.value !== undefined}
      Action={Handler_OptionChosen}
      Cancel={Screen_Reset_MessageOption_Vars}
    />
  );
  return { beside, Handler_Message_OptionClicked, sheet };
}
