// Rows around whole records, those of other modules among them. A wrapper or list that follows the rule is not written out:
// `wrapper('Store', StoreRec)` and `StoreRec[]` are it. Here stand the ones that the rule does not give.

import { IntegerValueRec } from '#app/libraries/DOvuri_Lib/records';
import { ApplicationsRec, GlobalTypeRec } from '#app/monitoring/VO_KT_Customer_Data/records';
import { integer, longInteger, type RecordOf, record, text, wrapper } from '#app/platform';
import { UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { UserRec } from '#app/users/UserManagement_CS/userRecords';
import type { Text1Record, Text2Record, TextRecord } from './documentStore';
import {
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
} from './records';
import { ConversationRec, ConversationUserRec, row, UserIdStrRec } from './serverRecords';

// under another name on the wire than in code
export const Applications2Record = wrapper('Applications', ApplicationsRec, 'Applications2');
export const GlobalType2Record = wrapper('GlobalType', GlobalTypeRec, 'GlobalType2');
/** The server keeps a second extension of its users, whose layout is its own. */
export const KOVA_UserExtendedRecord = wrapper(
  'UserExtended',
  record('KOVA_UserExtendedRec', { Id: longInteger }),
  'KOVA_UserExtended',
);
export const Text_MongoRecord = wrapper('Text', record('Text_MongoRec', { Name: text }), 'Text_Mongo');

// of the server's own upkeep of chats, whose layout is its own
export const StoreMigrationSettingRec = record('StoreMigrationSettingRec', { Id: longInteger });
export const UserWhitelistRec = record('UserWhitelistRec', { Id: longInteger });

// one plain value
export const StoreIdentifierRecord = record('StoreIdentifierRecord', { StoreId: longInteger });
export const RoleIdentifierRecord = record('RoleIdentifierRecord', { RoleId: integer });
export const UserIdentifierRecord = record('UserIdentifierRecord', { UserId: integer });
export const UserIdentifier2Record = record('UserIdentifier2Record', { UserIdentifier: integer });
export const LongIntegerRecord = record('LongIntegerRecord', { CountStores: longInteger });

// these lists do not hold what their names say
export type UserIdentifierRecordList = RecordOf<typeof UserIdentifier2Record>[];
export type UserIdentifier2RecordList = RecordOf<typeof UserIdentifierRecord>[];
export type TextRecordList = RecordOf<typeof Text2Record>[];
export type Text2RecordList = RecordOf<typeof Text1Record>[];
export type Text1RecordList = RecordOf<typeof TextRecord>[];

// rows of the phone's own tables, side by side
export const LocalConversationUserLocalUserRecord = row({
  LocalConversationUser: LocalConversationUserRec,
  LocalUser: LocalUserRec,
});
export const LocalConversationMessageUserLocalConversationMessageRecord = row({
  LocalConversationMessageUser: LocalConversationMessageUserRec,
  LocalConversationMessage: LocalConversationMessageRec,
});
export const LocalConversationLocalConversationMessageRecord = row({
  LocalConversation: LocalConversationRec,
  LocalConversationMessage: LocalConversationMessageRec,
});
export const LocalConversationUserLocalUserIntegerValueRecord = record(
  'LocalConversationUserLocalUserIntegerValueRecord',
  { LocalConversationUser: LocalConversationUserRec, LocalUser: LocalUserRec, StoreId: IntegerValueRec },
);
export const UserIdStrIntegerValueRecord = record('UserIdStrIntegerValueRecord', {
  UserIdStr: UserIdStrRec,
  IntegerValue: IntegerValueRec,
});
export const ConversationUserConversationUserUserStoreRecord = record(
  'ConversationUserConversationUserUserStoreRecord',
  {
    ConversationUser: ConversationUserRec,
    Conversation: ConversationRec,
    User: UserRec,
    UserStore: UserStoreRec,
  },
);
