// Which options a message has, and what a pressed option asks for.
import { ActionSheetCaller, MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';

interface Facts {
  IsOwnMessage: boolean;
  IsImage: boolean;
  IsDocument: boolean;
  /** Every kind of conversation has the same sheets. */
  ConversationTypeId: number;
  IsGroupImage: boolean;
  /** Who is no longer in the conversation answers and deletes nothing there. */
  HasLeft?: boolean;
  /** The two of a conversation no longer work together: there is nobody to answer. */
  IsPartnerGone?: boolean;
}

/** 0 for a message that has no options. */
export function ChatMessageOption_GetActionSheetCallerId({ IsOwnMessage, ...is }: Facts): number {
  const sheets = ActionSheetCaller;
  if (is.HasLeft) {
    if (!IsOwnMessage) return 0;
    if (is.IsGroupImage) return sheets.chatOwnImageGroupAfterLeaving;
    return is.IsImage || is.IsDocument ? sheets.chatOwnFileAfterLeaving : sheets.chatOwnTextAfterLeaving;
  }
  if (is.IsPartnerGone) {
    if (is.IsGroupImage)
      return IsOwnMessage ? sheets.chatOwnImageGroupUnanswerable : sheets.chatImageGroupUnanswerable;
    if (is.IsImage || is.IsDocument) return IsOwnMessage ? sheets.chatGalleryOwn : sheets.chatGalleryOther;
    return IsOwnMessage ? sheets.chatOwnTextUnanswerable : 0;
  }
  if (is.IsGroupImage) return IsOwnMessage ? sheets.chatOwnImageGroup : sheets.chatImageGroup;
  if (is.IsImage || is.IsDocument) return IsOwnMessage ? sheets.chatOwnFile : sheets.chatFile;
  return IsOwnMessage ? sheets.chatOwnText : sheets.chatText;
}

const nothing = {
  IsMessageInfo: false,
  IsDownload: false,
  IsDelete: false,
  IsReply: false,
  IsGroupDelete: false,
  IsGroupImageDownload: false,
};

/** In the order of each sheet's buttons. */
const requests: Record<number, (keyof typeof nothing)[]> = {
  [ActionSheetCaller.chatOwnText]: ['IsReply', 'IsMessageInfo', 'IsDelete'],
  [ActionSheetCaller.chatOwnFile]: ['IsReply', 'IsDownload', 'IsMessageInfo', 'IsDelete'],
  [ActionSheetCaller.chatOwnImageGroup]: [
    'IsReply',
    'IsGroupImageDownload',
    'IsMessageInfo',
    'IsGroupDelete',
  ],
  [ActionSheetCaller.chatOwnTextAfterLeaving]: ['IsMessageInfo'],
  [ActionSheetCaller.chatOwnFileAfterLeaving]: ['IsDownload', 'IsMessageInfo'],
  [ActionSheetCaller.chatOwnImageGroupAfterLeaving]: ['IsGroupImageDownload', 'IsMessageInfo'],
  [ActionSheetCaller.chatOwnTextUnanswerable]: ['IsMessageInfo', 'IsDelete'],
  [ActionSheetCaller.chatOwnImageGroupUnanswerable]: [
    'IsGroupImageDownload',
    'IsMessageInfo',
    'IsGroupDelete',
  ],
  [ActionSheetCaller.chatImageGroupUnanswerable]: ['IsGroupImageDownload'],
  [ActionSheetCaller.chatText]: ['IsReply'],
  [ActionSheetCaller.chatFile]: ['IsReply', 'IsDownload'],
  [ActionSheetCaller.chatImageGroup]: ['IsReply', 'IsGroupImageDownload'],
  [ActionSheetCaller.chatGalleryOwn]: ['IsDownload', 'IsMessageInfo', 'IsDelete'],
  [ActionSheetCaller.chatGalleryOther]: ['IsDownload'],
};

/** Buttons count from 1. */
export function ChatMessageOption_GetActionRequested(ButtonIndex: number, ActionSheetCallerId: number) {
  const asked = { ...nothing };
  const request = requests[ActionSheetCallerId]?.[ButtonIndex - 1];
  if (request) asked[request] = true;
  return asked;
}

export const MessageStatusId_Display = (MessageStatusId: number, ShowMessageStatus: boolean): number =>
  ShowMessageStatus ? MessageStatusId : MessageStatus.sent;
