import { list, longInteger, serverModule, text } from '#app/platform';
import { UserOutOfOfficeMessageRec } from '#app/users/OutofOffice_CS/records';

const action = serverModule('Chatting_MCW', 10);

/** Of the members who have one now. */
export const GetOutOfOfficeTexts = action(
  'GetOutOfOfficeTexts',
  'Vn1cKt7XeJ5_aQs8HwZm2g',
  { ConversationId: longInteger },
  { UserOutOfOfficeMessageList: list(UserOutOfOfficeMessageRec) },
  { at: 'MainFlow/WB_ConversationDetailsUsers', kind: 'DataAction' },
);

/** Of the other one of two; "" for a group or channel. */
export const GetOutOfOfficeText = action(
  'GetOutOfOfficeText',
  'd9RzBf4LuY0-oTg6CpNx3A',
  { ConversationId: longInteger },
  { OutOfOffice_Text: text },
  { at: 'WBFlowFile/WB_ConversationDetailShowImage', kind: 'DataAction' },
);
