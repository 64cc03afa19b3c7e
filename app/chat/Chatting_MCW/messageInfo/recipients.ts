/*
 * Reads the recipients of a message from the local store and gives them to a block as a source
 * with rows. The rows travel with the id they were read for, and that id is compared again at each
 * drawing.
 */
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { RecordOf } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { joined } from '#app/platform/store/store';
import { LocalConversationMessageUser, LocalUser } from '../../Chatting_MCS/tables';
import { mostPeople } from '../panel/queries';
import type { LocalConversationMessageUserLocalUserRecord } from '../records';

export type Recipient = RecordOf<typeof LocalConversationMessageUserLocalUserRecord>;

export const hasRead = (recipient: Recipient): boolean =>
  recipient.LocalConversationMessageUser.MessageStatusId === MessageStatus.read;

async function GetLocalConvMessageUsersByConvMessageId(messageGUID: string): Promise<Recipient[]> {
  // The left join keeps a recipient whose user is not in the local store. The limit cuts in the
  // database's name order, before byName sorts what is left.
  const rows = await joined({ LocalConversationMessageUser, LocalUser }, (db) =>
    db
      .selectFrom('LocalConversationMessageUser')
      .leftJoin('LocalUser', 'LocalUser.Id', 'LocalConversationMessageUser.LocalUserId')
      .where('LocalConversationMessageId', '=', messageGUID)
      .orderBy('LocalUser.Name')
      .limit(mostPeople),
  );
  return rows.sort(byName(({ LocalUser: { Name } }) => Name));
}

/** Who got a message, by name. Those of a former message are gone as soon as the block is given another. */
export function useRecipients(messageGUID: () => string) {
  // The id is taken once, before the wait. If the block moves from A to B during the query, the
  // result is still marked A and rows gives an empty list until B is read.
  const source = useSource({ of: '', rows: [] }, async () => {
    const of = messageGUID();
    return { of, rows: await GetLocalConvMessageUsersByConvMessageId(of) };
  });
  return { source, rows: () => (source.data.of === messageGUID() ? source.data.rows : []) };
}
