// The picture of a group is handed over first; starting or changing the group takes it.
import { queryOver, type Within } from '../core/database';
import { everyHour, hoursAgo } from '../core/upkeep';
import { smallCopyOrRefusal } from '../libraries/pictures';
import { moment } from './moments';
import { ConversationImage, TemporaryBlob } from './tables';

/** Holds a picture under the GUID of somebody's editing run; a second one replaces it. */
export async function handOverPicture(UserId: number, SessionGUID: string, picture: Uint8Array) {
  await TemporaryBlob.createOrUpdate({
    SessionGUID,
    UserId,
    Content: await smallCopyOrRefusal(UserId, picture, 960),
    Thumbnail: await smallCopyOrRefusal(UserId, picture, 192),
    CreatedOn: moment(),
  });
}

everyHour(() =>
  queryOver({ TemporaryBlob })
    .deleteFrom('ChatTemporaryBlob')
    .where('CreatedOn', '<', hoursAgo(24))
    .execute(),
);

export async function usePicture(
  ConversationId: number,
  UserId: number,
  wish: { SessionGUID?: string; IsImageToBeDeleted?: boolean },
  within: Within,
) {
  const picture =
    wish.SessionGUID &&
    (await TemporaryBlob.first(
      (q) => q.where('SessionGUID', '=', wish.SessionGUID as string).where('UserId', '=', UserId),
      within,
    ));
  if (picture) {
    const { Content, Thumbnail } = picture;
    await ConversationImage.createOrUpdate(
      { ConversationId, Content, Thumbnail, ChangedOn: moment() },
      within,
    );
    await TemporaryBlob.delete({ SessionGUID: picture.SessionGUID }, within);
  } else if (wish.IsImageToBeDeleted) await ConversationImage.delete({ ConversationId }, within);
}
