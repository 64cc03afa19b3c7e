// Makes streams of uploaded videos, one after the other.
import { type ChildProcess, type ExecFileException, execFile } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { mkdir, rm } from 'node:fs/promises';
import { setPriority } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { now } from '#app/platform';
import { Refusal } from '../core/actions';
import { transaction } from '../core/database';
import { fileAt, keepFile, parkFile, pathOf, type StoredFile } from '../core/files';
import { logFault } from '../core/log';
import { inTurn } from '../core/turns';
import { everyHour } from '../core/upkeep';
import { Video, VideoState } from './tables';
import { folderOf, stillName } from './videos';

const root = fileURLToPath(new URL('../..', import.meta.url));

const running = new Set<ChildProcess>();
process.on('exit', () => {
  for (const child of running) child.kill();
});

/** A phone waits ten seconds for an answer: two looks at a file stay below it. */
export const look = { seconds: 4 };

/** Runs a program and answers what it wrote. What nobody waits for goes behind all else that this machine does. */
const run = (program: string, words: string[], seconds: number) =>
  new Promise<string>((resolve, reject) => {
    const child = execFile(program, words, { cwd: root, timeout: seconds * 1000 }, (error, written) => {
      running.delete(child);
      if (error) reject(error);
      else resolve(written);
    });
    running.add(child);
    if (child.pid && seconds > look.seconds) setPriority(child.pid, 5);
  });
const encoder = (seconds: number, ...words: string[]) => {
  const program = join(root, 'server/media/encoder.ts');
  return run(process.execPath, ['--max-old-space-size=512', '--import', 'tsx', program, ...words], seconds);
};
/** What the largest phone cameras film. A few bytes can hold pictures that would fill the memory. */
const mostPixels = String(7680 * 4320);
/** The machine may lack it; videos then play as they came or not at all. */
const ffmpeg = (seconds: number, path: string, words: string[]) => {
  // the file may name others: it is read as the one thing that it said it is; a damaged one has endless complaints
  const reading = ['-protocol_whitelist', 'file', '-max_pixels', mostPixels, '-f', 'mov', '-i', path];
  return run('ffmpeg', ['-nostdin', '-v', 'fatal', ...reading, ...words], seconds);
};

const tookTooLong = (error: ExecFileException) => Boolean(error.killed);

/**
 * Whether the file needs conversion before browsers can play it. Refused when it holds no video at all; a look that
 * takes too long tells nothing about the file, and leaves the answer to the conversion.
 */
export async function needsConversion(path: string): Promise<boolean> {
  const players = await encoder(look.seconds, path).catch((error) => (tookTooLong(error) ? 'unknown' : ''));
  if (players === 'all') return false;
  if (players === 'unknown') return true;
  const canConvert = await ffmpeg(look.seconds, path, [
    '-map',
    '0:v:0',
    '-frames:v',
    '1',
    '-f',
    'null',
    '-',
  ]).then(() => true, tookTooLong);
  if (!players && !canConvert) throw new Refusal('Deze video is niet af te spelen. Kies een andere.');
  return canConvert;
}

const convert = (path: string, folder: string) =>
  ffmpeg(3600, path, [
    ...['-map', '0:v:0', '-map', '0:a:0?', '-map_metadata', '-1'],
    ...['-c:v', 'libx264', '-preset', 'veryfast', '-crf', '23', '-pix_fmt', 'yuv420p'],
    // without a rate, the list of a video without sound would name no stream
    ...['-maxrate', '4M', '-bufsize', '8M'],
    '-vf',
    "scale='min(1280,iw)':'min(1280,ih)':force_original_aspect_ratio=decrease:force_divisible_by=2",
    ...['-force_key_frames', 'expr:gte(t,n_forced*4)', '-c:a', 'aac', '-ac', '2'],
    ...['-f', 'hls', '-hls_time', '4', '-hls_playlist_type', 'vod', '-hls_segment_type', 'fmp4'],
    ...['-hls_fmp4_init_filename', 'init-1.m4s', '-hls_segment_filename', join(folder, 'segment-1-%d.m4s')],
    ...['-master_pl_name', 'master.m3u8', join(folder, 'playlist-1.m3u8')],
  ]);

/** A video that is encoded at the next occasion, also when the server was off for days. */
export async function addVideo(
  Name: string,
  { UserId, Name: FileName, Id }: StoredFile,
  NeedsConversion: boolean,
) {
  // the phone chooses the name, and what hangs on a message or post is found by it, be it a video or a file
  const isTaken = (await Video.count((q) => q.where('Name', '=', Name))) > 0 || (await fileAt(Name));
  if (!Name || isTaken) throw new Refusal('Deze naam is al gebruikt.');
  await transaction(async (within) => {
    await keepFile(Id, 'video', within);
    await Video.create(
      {
        ...Video.rec(),
        ...{ Name, UserId, FileName, FileId: Id, NeedsConversion },
        ...{ StateId: VideoState.waiting, Folder: randomUUID(), CreatedOn: now() },
      },
      within,
    );
  });
}

async function makeStream({ FileId, NeedsConversion }: Video, folder: string) {
  const path = pathOf((await fileAt(FileId))!);
  // a server that was stopped halfway has left something
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  const pack = () => encoder(600, path, folder);
  const withoutFfmpeg = async (error: ExecFileException) => {
    if (error.code !== 'ENOENT' || !(await encoder(600, path))) throw error;
    return pack();
  };
  await (NeedsConversion ? convert(path, folder).catch(withoutFfmpeg) : pack());
  const still = ['-frames:v', '1', '-vf', "scale='min(640,iw)':-2", join(folder, stillName)];
  await ffmpeg(60, path, still).catch(() => {}); // it plays without
}

async function encode(Name: string) {
  const waiting = { Name, StateId: VideoState.waiting };
  const video = await Video.first((q) => q.where((eb) => eb.and(waiting)));
  if (!video) return; // deleted meanwhile
  const folder = folderOf(video);
  let StateId = VideoState.playable;
  try {
    await makeStream(video, folder);
  } catch (error) {
    StateId = VideoState.broken;
    logFault('encoding a video', error);
  }
  await parkFile(video.FileId);
  const isThere = await Video.update({ StateId }, waiting);
  if (!isThere || StateId === VideoState.broken) await rm(folder, { recursive: true, force: true });
}

const queued = new Set<string>();
/** One after the other, also those that the server was busy with when it was stopped. */
export function encodeLater(name: string) {
  if (queued.has(name)) return;
  queued.add(name);
  inTurn('encoding', () => encode(name))
    .catch((error) => logFault('encoding a video', error))
    .finally(() => queued.delete(name));
}
everyHour(async () => {
  for (const { Name } of await Video.rows((q) => q.where('StateId', '=', VideoState.waiting)))
    encodeLater(Name);
});
