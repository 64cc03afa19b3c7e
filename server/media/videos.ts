// What other features do with videos. A phone uploads a video first and then names only its file; the feature takes
// the video here and keeps the name of its asset, which the player asks for.
import { rm } from 'node:fs/promises';
import { inDataFolder } from '../core/dataFolder';
import { parkFile } from '../core/files';
import { Video } from './tables';

/** The newest upload of that name that the user has not used yet. It stays from now on; undefined without one. */
export async function takeVideo(userId: number, fileName: string): Promise<string | undefined> {
  for (;;) {
    const video = await Video.first((q) =>
      q
        .where('UserId', '=', userId)
        .where('FileName', '=', fileName)
        .where('IsUsed', '=', false)
        .orderBy('CreatedOn', 'desc'),
    );
    if (!video) return undefined;
    // two messages sent at once take two videos
    if (await Video.update({ IsUsed: true }, { Name: video.Name, IsUsed: false })) return video.Name;
  }
}

type Check = (userId: number, assetName: string) => boolean | Promise<boolean>;
const checks: Check[] = [];
/** Lets a feature say who sees the videos that hang on its messages or posts. */
export const mayWatch = (check: Check) => void checks.push(check);

/** Whoever uploaded a video sees it, and everybody whom a feature shows it to. */
export async function isShownTo(userId: number, video: Video): Promise<boolean> {
  if (video.UserId === userId) return true;
  for (const check of checks) if (await check(userId, video.Name)) return true;
  return false;
}

/** Its first picture, which phones show before they load the video; not every machine can make it. */
export const stillName = 'still.jpg';
export const folderOf = ({ Folder }: Video) => inDataFolder('streams', Folder);

/** For a message or post that is deleted. */
export async function deleteVideo(assetName: string) {
  const video = await Video.first((q) => q.where('Name', '=', assetName));
  if (!video) return;
  await Video.delete({ Name: assetName });
  await parkFile(video.FileId);
  await rm(folderOf(video), { recursive: true, force: true });
}
