// Images, documents and the video of a post. What comes while a post is edited waits until it is saved, and what
// is taken out goes only then.
import type { PostEditAttachmentRec, PostVideoAttachmentRec } from '#app/feed/Feed_MCS/records';
import { PostAttachmentType } from '#app/feed/Feed_MCS/staticLists';
import { Refusal } from '../core/actions';
import type { Within } from '../core/database';
import { deleteFile, keepFile, mayRead, storeFile, storeSmallCopy } from '../core/files';
import { everyHour, hoursAgo } from '../core/upkeep';
import { acceptedFiles } from '../libraries/uploads';
import { mustShareVideo } from '../media/videoSharing';
import { deleteVideo, mayWatch, takeVideo } from '../media/videos';
import { type Actor, momentOf } from '../users/actor';
import { findPost, readerOf } from './readers';
import { type Post, PostAttachment } from './tables';

const { image, file: document, video } = PostAttachmentType;

/** Those of a post, or of several, in the order in which readers see them. */
export const attachmentsOf = (PostId: number | number[], within?: Within): Promise<PostAttachment[]> =>
  PostAttachment.rows(
    (q) => q.where('PostId', 'in', [PostId].flat()).orderBy('Position').orderBy('Id'),
    within,
  );

export async function deleteFilesOf(attachments: PostAttachment[]) {
  for (const { PostAttachmentTypeId, FileId, SmallFileId } of attachments) {
    await (PostAttachmentTypeId === video ? deleteVideo : deleteFile)(FileId);
    if (SmallFileId) await deleteFile(SmallFileId);
  }
}

/** Whoever sees the post sees what hangs on it; `attachment` is a stored file or a video's media asset. */
async function maySeeAttachment(userId: number, attachment: string): Promise<boolean> {
  const found = await PostAttachment.first((q) =>
    q.where((eb) => eb.or([eb('FileId', '=', attachment), eb('SmallFileId', '=', attachment)])),
  );
  return !!found?.PostId && (await findPost(userId, found.PostId)) !== undefined;
}
mayRead('feed', (file, { userId }) => maySeeAttachment(userId, file.Id));
mayWatch(maySeeAttachment);

// while a post is edited

interface Picked {
  SessionGUID: string;
  BinaryData: Uint8Array;
  FileName: string;
  AttachmentTypeId: number;
}

/** Takes in a picked image or document; answers its `TemporaryBlobId`. */
export async function parkUpload(actor: Actor, picked: Picked): Promise<number> {
  const { SessionGUID, BinaryData, FileName, AttachmentTypeId } = picked;
  if ((await readerOf(actor.userId)).places.length === 0) throw new Refusal('Je werkt niet in een winkel.');
  if (!SessionGUID) throw new Refusal('Open het bericht opnieuw om bestanden toe te voegen.');
  const isImage = AttachmentTypeId === image;
  const [images, documents] = await acceptedFiles();
  const about = { Name: FileName, Kind: 'feed', UserId: actor.userId, IsParked: true };
  const stored = await storeFile([BinaryData], about, [isImage ? images : documents]);
  return PostAttachment.create(
    PostAttachment.rec({
      SessionGUID,
      PostAttachmentTypeId: isImage ? image : document,
      FileId: stored.Id,
      SmallFileId: isImage ? await storeSmallCopy(stored) : '',
      FileName: stored.Name,
      MimeType: stored.MimeType,
      Size: stored.Size,
      CreatedBy: actor.userId,
      CreatedOn: momentOf(actor),
    }),
  );
}

/** The user thought better of an upload of this session. One that is in the post by now goes with the next save. */
export async function dropUpload({ userId }: Actor, Id: number, SessionGUID: string) {
  const own = { Id, SessionGUID, CreatedBy: userId };
  const upload = await PostAttachment.first((q) => q.where((eb) => eb.and(own)));
  if (upload && (await PostAttachment.delete({ ...own, PostId: 0 }))) await deleteFilesOf([upload]);
}

/** Uploads of sessions that nobody saved. Parked files go after a day: the rows must not outlive them. */
everyHour(async () => {
  const forgotten = await PostAttachment.rows((q) =>
    q.where('PostId', 'is', null).where('CreatedOn', '<', hoursAgo(23)),
  );
  for (const upload of forgotten)
    if (await PostAttachment.delete({ Id: upload.Id, PostId: 0 })) await deleteFilesOf([upload]);
});

// saving

export interface Lists {
  GUID: string;
  ImageList: PostEditAttachmentRec[];
  FileList: PostEditAttachmentRec[];
  VideoAttachment: PostVideoAttachmentRec;
}

/** What a save brings into the post and what it takes out. */
export async function changesIn(actor: Actor, { Id: PostId, StoreId }: Post, lists: Lists) {
  const stored = PostId ? await attachmentsOf(PostId) : [];
  const uploads = await uploadsIn(actor.userId, PostId, lists);
  const shown = shownIn(lists);
  const removed = stored.filter(
    // the lists may be empty because they did not load: only what the session took out goes, or had brought in an
    // earlier save whose answer got lost
    ({ Id, TakenOutGUID, SessionGUID }) =>
      lists.GUID && [TakenOutGUID, SessionGUID].includes(lists.GUID) && !shown.includes(Id),
  );
  const former = stored.find((one) => one.PostAttachmentTypeId === video);
  const film = await videoIn(actor, StoreId, lists.VideoAttachment, former);
  if (former && film !== former) removed.push(former);
  for (const { FileId, SmallFileId } of uploads)
    for (const id of [FileId, SmallFileId]) if (id) await keepFile(id, 'feed');
  return { added: film && film !== former ? [...uploads, film] : uploads, removed };
}

const shownIn = ({ ImageList, FileList }: Lists) =>
  [...ImageList, ...FileList].map((row) => row.TemporaryBlobId || row.PostAttachmentId);

/** A saved post shows its attachments in the order in which the editor showed them. */
export async function keepOrder(PostId: number, lists: Lists, within: Within) {
  const shown = shownIn(lists);
  for (const { Id } of await attachmentsOf(PostId, within)) {
    const Position = shown.indexOf(Id);
    if (Position >= 0) await PostAttachment.update({ Position }, { Id }, within);
  }
}

async function uploadsIn(userId: number, PostId: number, { GUID, ImageList, FileList }: Lists) {
  const named = [...ImageList, ...FileList].flatMap(({ TemporaryBlobId }) => TemporaryBlobId || []);
  const found = await PostAttachment.rows((q) =>
    q.where('Id', 'in', named).where('SessionGUID', '=', GUID).where('CreatedBy', '=', userId),
  );
  // a save that is made again finds its uploads in the post
  const usable = found.filter((one) => !one.PostId || one.PostId === PostId);
  if (usable.length < new Set(named).size)
    throw new Refusal('Een bijlage is verlopen. Haal deze weg en kies het bestand opnieuw.');
  return usable.filter((one) => !one.PostId);
}

async function videoIn(
  actor: Actor,
  StoreId: number,
  picked: PostVideoAttachmentRec,
  former?: PostAttachment,
) {
  if (picked.PostAttachmentId) return former;
  if (!picked.FileName) return undefined;
  if (picked.FileName === former?.FileName) return former; // saved again
  await mustShareVideo(StoreId);
  const FileId = await takeVideo(actor.userId, picked.FileName);
  if (!FileId) throw new Refusal('De video is niet aangekomen. Kies hem opnieuw.');
  const { FileName, MimeType, Size } = picked;
  const about = { FileName, MimeType, Size, CreatedBy: actor.userId, CreatedOn: momentOf(actor) };
  return PostAttachment.rec({ PostAttachmentTypeId: video, FileId, ...about });
}
