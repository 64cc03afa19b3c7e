// Pictures that have been in sight stay on the phone, for as long as their messages do: they come at once the next
// time, also without a network.
import { now } from '#app/platform';
import { queryOver, type Within } from '#app/platform/store/store';
import { LocalConversationMessage, LocalConversationPicture } from './tables';

/** A small copy has some 50 kB. */
const mostPictures = 500;
const largest = 300_000;

export async function keptPicture(address: string): Promise<Blob | undefined> {
  const kept = await LocalConversationPicture.first((q) => q.where('Id', '=', address));
  return kept && new Blob([kept.Content as Uint8Array<ArrayBuffer>], { type: kept.MimeType });
}

/** The ones that came longest ago make room. */
export async function keepPicture(Id: string, picture: Blob): Promise<void> {
  if (picture.size > largest) return;
  const Content = new Uint8Array(await picture.arrayBuffer());
  await LocalConversationPicture.createOrUpdate({ Id, KeptOn: now(), MimeType: picture.type, Content });
  const db = queryOver({ LocalConversationPicture });
  const newest = db.selectFrom('LocalConversationPicture').select('KeptOn').orderBy('KeptOn', 'desc');
  await db
    .deleteFrom('LocalConversationPicture')
    .where('KeptOn', '<=', newest.limit(1).offset(mostPictures))
    .execute();
}

/** After messages were deleted or have left the phone. */
export async function forgetLoosePictures(within: Within): Promise<void> {
  const db = queryOver({ LocalConversationPicture, LocalConversationMessage }, within);
  // no index serves '<>'
  const used = (column: 'FileURL' | 'LQFileURL') =>
    db.selectFrom('LocalConversationMessage').select(column).where(column, '>', '');
  await db
    .deleteFrom('LocalConversationPicture')
    .where('Id', 'not in', used('LQFileURL'))
    .where('Id', 'not in', used('FileURL'))
    .execute();
}
