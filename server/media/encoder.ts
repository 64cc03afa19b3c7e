// Reads an uploaded video and packs it into a stream. It runs as a process of its own, so that the server goes on
// answering and a broken file cannot harm it: `encoder.ts <file>` tells who can play the file, and
// `encoder.ts <file> <folder>` writes its stream.
import { join } from 'node:path';
import {
  CmafOutputFormat,
  Conversion,
  EncodedPacketSink,
  FilePathSource,
  FilePathTarget,
  HlsOutputFormat,
  Input,
  MP4,
  Output,
  PathedTarget,
  QTFF,
} from 'mediabunny';

const [, , file, folder] = process.argv;
const input = new Input({ source: new FilePathSource(file), formats: [MP4, QTFF] });

/** "all" or "some" browsers; "" when it is no video that a browser knows. */
async function players(): Promise<string> {
  const [video, audio] = [await input.getPrimaryVideoTrack(), await input.getPrimaryAudioTrack()];
  if (!video || !(await new EncodedPacketSink(video).getFirstPacket())) return '';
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
