// Reads an uploaded video and packs it into a stream. It runs as a process of its own, so that the server goes on
// answering and a broken file cannot harm it: `encoder.ts <file>` tells who can play the file, and
// `encoder.ts <file> <folder>` writes its stream.
import { open } from 'node:fs/promises';
import { join } from 'node:path';
import {
  CmafOutputFormat,
  Conversion,
  EncodedPacketSink,
  FilePathSource,
  FilePathTarget,
  HlsOutputFormat,
  Input,
  type InputVideoTrack,
  MP4,
  Output,
  PathedTarget,
  QTFF,
} from 'mediabunny';

const [, , file, folder] = process.argv;
const input = new Input({ source: new FilePathSource(file), formats: [MP4, QTFF] });

/** A cut can leave the pictures in the file and only note which to skip: a copy would show them again. */
async function isTrimmed(video: InputVideoTrack): Promise<boolean> {
  return (
    (await video.getFirstTimestamp()) < -0.001 ||
    (await video.computeDuration()) > (await shownSeconds()) + 0.25
  );
}

/** How long the file says that it plays; without that, as long as it holds. */
async function shownSeconds(): Promise<number> {
  const bytes = await open(file);
  const read = async (at: number, length: number) =>
    (await bytes.read(Buffer.alloc(length), 0, length, at)).buffer;
  try {
    for (let at = 0; ; ) {
      const box = await read(at, 40);
      const [size, kind] = [box.readUInt32BE(0), box.toString('latin1', 4, 8)];
      if (kind === 'mvhd') {
        const [units, scale] = box[8]
          ? [Number(box.readBigUInt64BE(32)), box.readUInt32BE(28)]
          : [box.readUInt32BE(24), box.readUInt32BE(20)];
        return units / scale || Infinity;
      }
      const step = kind === 'moov' ? 8 : size === 1 ? Number(box.readBigUInt64BE(8)) : size;
      if (step < 8) return Infinity;
      at += step;
    }
  } finally {
    await bytes.close();
  }
}

/** "all" or "some" browsers; "" when it is no video that a browser may get as it is. */
async function players(): Promise<string> {
  const [video, audio] = [await input.getPrimaryVideoTrack(), await input.getPrimaryAudioTrack()];
  if (!video || !(await new EncodedPacketSink(video).getFirstPacket())) return '';
  if (await isTrimmed(video)) return '';
  const [picture, sound] = [await video.getCodec(), audio ? await audio.getCodec() : 'aac'];
  // with more colours than usual it plays nowhere
  const isUsual = /^avc[13]\.(42|4d|64)/i.test((await video.getCodecParameterString()) ?? '');
  if (picture === 'avc') return sound === 'aac' && isUsual ? 'all' : '';
  const known =
    ['hevc', 'vp9', 'av1'].includes(picture ?? '') && ['aac', 'opus', 'mp3'].includes(sound ?? '');
  return known ? 'some' : '';
}

async function pack(into: string) {
  const format = new HlsOutputFormat({ segmentFormat: new CmafOutputFormat(), targetDuration: 4 });
  const target = new PathedTarget(join(into, 'master.m3u8'), ({ path }) => new FilePathTarget(path));
  const output = new Output({ format, target });
  // without tags: phones write there where they were
  const packing = await Conversion.init({
    input,
    output,
    tracks: 'primary',
    copy: { mode: 'forced' },
    tags: {},
    showWarnings: false,
  });
  if (packing.discardedTracks.length) throw new Error('a track cannot be copied');
  await packing.execute();
}

if (folder) await pack(folder);
else process.stdout.write(await players().catch(() => ''));
