// E-mail addresses and directory groups, as the server keeps them.
import { boolean, dateTime, integer, longInteger, record, text } from '#app/platform';

export const UserEmailRec = record('UserEmailRec', {
  Id: longInteger,
  UserId: integer,
  EmailAddress: text,
  IsPrimaryEmail: boolean,
  ModifiedOn: dateTime,
  ModifiedBy: integer,
});
export const UserEmailsRec = record('UserEmailsRec', { EmailAddress: text, IsPrimaryEmail: boolean });
export const GroupRec = record('GroupRec', { Id: longInteger, AzureId: text });
export const Text1Record = record('Text1Record', { Text: text });
