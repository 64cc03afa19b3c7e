import { FileRec } from '#app/libraries/DOvuri_Lib/records';
import { boolean, integer, list, longInteger, outcome, serverModule, text } from '#app/platform';
import { UserShortInfoRec } from '../../Chatting_MCS/records';
import { ConversationUser_DisplayRec } from '../records';

const action = serverModule('Chatting_MCW', 10);
const at = 'MainFlow/WB_ChooseContactFromList';
const dataOfChooser = { at, kind: 'DataAction' } as const;

/** Names one run of making or changing a group. */
export const GenerateGUID = action(
  'GenerateGUID',
  'Lr6pWd1KxT9_cVm3JhBs5Q',
  {},
  { SessionGUID: text },
  dataOfChooser,
);

/** Nothing for a conversation that has still to be made. */
export const GetConversationById = action(
  'GetConversationById',
  'b2YfGn8RzU4-tPq7MaEk0w',
  { ConversationId: longInteger },
  { ConversationTypeId: integer, ConversationName: text },
  dataOfChooser,
);

/** The caller, and the colleagues of a store by name with who of them is in the conversation. */
export const GetFullUsers_ConversationParticipants = action(
  'GetFullUsers_ConversationParticipants',
  'Xs0jHc5VoN3+eDw9KyTr6A',
  { StoreId: longInteger, ConversationId: longInteger },
  { UserShortInfo: UserShortInfoRec, ConversationUser_DisplayList: list(ConversationUser_DisplayRec) },
  dataOfChooser,
);

export const User_GetUserShortInfoForClient = action(
  'User_GetUserShortInfoForClient',
  'g7MuQa2ZiC8_nFx4LdWv1g',
  {},
  { UserShortInfo: UserShortInfoRec },
  { at },
);

/** Hands over the picture that a group gets when it is saved with this GUID; an empty file asks for none. */
export const TemporaryBlobWrapper_CreateImageAndThumbnail = action(
  'TemporaryBlobWrapper_CreateImageAndThumbnail',
  'Pk3eSy9BtH6-wRz0NcGo4Q',
  { File: FileRec, SessionGUID: text, ConversationId: longInteger },
  { ...outcome, IsImageToBeDeleted: boolean },
  // a shop's line does not carry a picture in ten seconds
  { at: 'WBFlowFile/WB_ConversationDetailEditImage', timeout: 120 },
);
