import { randomUUID } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { storeFile } from '../core/files';
import { demoStores } from '../users/demo';
import { addVideo } from './encoding';
import { setVideoSharing } from './videoSharing';

export async function makeDemoMedia() {
  await setVideoSharing(demoStores.bilthoven, false);
}

/**
 * This user has just uploaded a clip of 8 seconds, as if from the phone: what is sent next with this file name takes
 * it. It is encoded once the server runs.
 */
export async function uploadDemoVideo(UserId: number, Name: string) {
  const clip = createReadStream(new URL('../demo/art/room.mp4', import.meta.url));
  const file = await storeFile(clip, { Name, Kind: 'video', UserId, IsParked: true }, [
    { types: ['video/mp4'], maxSize: Infinity },
  ]);
  await addVideo(randomUUID(), file, false);
}
