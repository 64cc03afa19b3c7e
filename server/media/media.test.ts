/*
 * Uploads, encodes and plays videos through the phone's own modules against a listening server, as
 * two users, and checks what is refused and what stays on disk. Streams and upload addresses are
 * also fetched directly, with a session cookie or a signed address. The tests share one server,
 * its tables and its data folder, so what one leaves behind is there for the next. Before each
 * test the hourly work runs and the disk is listed, and the refusal tests compare with that list.
 * Tests that change a limit, the clock or the rights put them back for those that follow.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { inDataFolder } from '../core/dataFolder';
import { storeFile } from '../core/files';
import { askRoles, callerOf, cookieName } from '../core/sessions';
import { type Person, startTestServer } from '../core/testing';
import { inTurn } from '../core/turns';
import { doHourlyWork } from '../core/upkeep';
import { makeDemoSettings } from '../libraries/demo';
import { GeneralConfiguration } from '../libraries/tables';
import { uploadDemoVideo } from './demo';
import { addVideo, look } from './encoding';
import './management';
import './playing';
import { UploadAsset, Video } from './tables';
import { containerAddress } from './uploads';
import { deleteVideo, mayWatch, takeVideo } from './videos';

const clip = readFileSync(new URL('../demo/art/room.mp4', import.meta.url));
/**
 * Holds entries such as "2 abc": user 2 may watch asset abc. The owner needs no entry, as the
 * first test shows by playing Sanne's video while the set is empty.
 */
const friends = new Set<string>();
mayWatch((userId, assetName) => friends.has(`${userId} ${assetName}`));
const gone = new Set<number>();
// undefined stands for somebody who may no longer enter, [] for somebody who may but has no roles.
askRoles(async (userId) => (gone.has(userId) ? undefined : []));
look.seconds = 100; // what is refused here must not depend on how busy the machine is

const server = startTestServer();
afterAll(server.close);
const [sanneId, bramId] = [1, 2];
/**
 * The imports run when load is called, which beforeAll does after it has stubbed location. In the
 * spread, a later module would win if two exported the same name.
 */
const load = async () => ({
  ...(await import('#app/media/AzureMediaServices_IS/upload')),
  ...(await import('#app/media/AzureMediaServices_IS/streaming')),
  ...(await import('#app/media/AzureMediaServices_IS/service')),
  ...(await import('#app/media/AzureMediaServices_IS/serverActions')),
  ...(await import('#app/platform/calls/session')),
});
let phone: Person<Awaited<ReturnType<typeof load>>>;
let sanne: typeof phone.app;
let bram: typeof sanne;
/**
 * Indexed by user id. Nothing is stored at 0, so get(url, 0) asks without a session.
 */
const cookies: string[] = [];
let origin = '';
beforeAll(async () => {
  // onDisk lists both folders, and readdirSync throws on one that does not exist.
  for (const name of ['files', 'streams']) mkdirSync(inDataFolder(name));
  await makeDemoSettings();
  // Port 0 lets the system choose a free port, so the origin can be read only after listening. The
  // direct fetches need a real port.
  await server.http.listen({ port: 0, host: '127.0.0.1' });
  origin = `http://127.0.0.1:${(server.http.server.address() as AddressInfo).port}`;
  vi.stubGlobal('location', { origin });
  phone = await server.person(sanneId, load);
  sanne = phone.app;
  bram = (await server.person(bramId, load)).app;
  for (const userId of [sanneId, bramId]) {
    // Signing in hands the new token to this callback; kept as a cookie, it lets plain fetches act
    // as the same user.
    const keep = (token?: string) => {
      cookies[userId] = `${cookieName}=${token}`;
    };
    await (await callerOf(undefined, keep)).signIn(userId);
  }
});
let before: string[] = [];
const onDisk = () => ['files', 'streams'].flatMap((name) => readdirSync(inDataFolder(name)));
beforeEach(async () => {
  await doHourlyWork();
  // Listed after the hourly work, so that files already due to go do not count as a difference
  // later.
  before = onDisk();
});
const leftNothing = async () => {
  expect(onDisk()).toEqual(before);
  // This counts the assets of the whole table: a test that makes one must fill it or lose it
  // before a later test comes here.
  expect(await UploadAsset.count((q) => q.where('FileId', '=', ''))).toBe(0);
};

const upload = async (content: Blob | Uint8Array, FileName = 'Etalage 100% & café?.mp4') => {
  // A Blob passes through as the same object, so that a test can send one picked film twice.
  const FileBinary = content instanceof Blob ? content : content.slice(); // bytes are picked anew each time
  const file = { FileName, FileBinary, ContentType: 'video/mp4' };
  const sent = await sanne.UploadVideoBinaryToAzure({
    ...file,
    ...{ TransformName: 'VelaroHls', VideoDescription: FileName },
  });
  // The three names of an upload share one part: from "job-abc" comes "abc", the asset to play,
  // and "in-abc" is the one uploaded into.
  return { ...sent, asset: sent.Jobname.replace('job-', '') };
};
/** Waits in the encoder's own line: asking again and again would take the time that it needs. */
async function streamOf(asset: string) {
  // LaunchProcess puts the video in line before it answers, so an empty turn taken after the
  // upload starts when that encoding is over.
  await inTurn('encoding', async () => {});
  return sanne.GetStreamingUrlForAsset(asset);
}
const get = (url: string, userId: number) => fetch(url, { headers: { cookie: cookies[userId] } });

test('an uploaded video streams, to those who may see it', async () => {
  // The space, %, & and ? all mean something in an address, and the file name travels in the path
  // of the upload.
  const name = 'Etalage 100% & café?.mp4';
  const { Result, ErrorMessage, asset } = await upload(new Blob([clip]), name);
  expect([Result, ErrorMessage]).toEqual([true, '']);
  const names = { Jobname: `job-${asset}`, InputAssetName: `in-${asset}`, OutputAssetName: asset };
  await sanne.LaunchProcess({ ...names, TransformName: 'VelaroHls' }); // the same call once more
  // The video still waits for the encoder here, and playable answers that with "not found".
  expect(await sanne.GetStreamingUrlForAsset(asset)).toMatchObject({ Is404NotFound: true, Result: false });
  const { StreamingUrls } = await streamOf(asset);
  expect(StreamingUrls).toMatchObject([{ Protocol: 'Hls' }]);

  const { Url } = StreamingUrls[0];
  const master = await (await get(Url, sanneId)).text();
  expect(master).toMatch(/CODECS="avc1\.\w+,mp4a\.40\.2"/);
  // The last line of the master playlist is the relative address of the playlist with the
  // segments.
  const playlist = new URL(master.trim().split('\n').at(-1)!, Url).href;
  const segment = (await (await get(playlist, sanneId)).text()).match(/^.*-1\.m4s$/m)![0];
  expect((await get(new URL(segment, Url).href, sanneId)).status).toBe(200);

  expect((await bram.GetStreamingUrlForAsset(asset)).Reason).toBe('Deze video is niet met je gedeeld.');
  expect((await get(Url, bramId)).status).toBe(403);
  expect((await get(Url, 0)).status).toBe(401);
  // One entry opens both ways in: the call that gives the address and the route that sends the
  // files.
  friends.add(`${bramId} ${asset}`);
  expect((await bram.GetStreamingUrlForAsset(asset)).StreamingUrls).toEqual(StreamingUrls);
  expect((await get(Url, bramId)).status).toBe(200);

  expect(await takeVideo(bramId, name)).toBeUndefined();
  // Two messages may claim the same upload at once, and one of them must come away empty. sort()
  // puts undefined last, whichever call won.
  const taken = await Promise.all([takeVideo(sanneId, name), takeVideo(sanneId, name)]);
  expect(taken.sort()).toEqual([asset, undefined]);
  await deleteVideo(asset);
  // The route gives one refusal for a video that is gone and one that is not shared, hence 403 and
  // not 404.
  expect((await get(Url, sanneId)).status).toBe(403);
});

/**
 * The process id keeps simultaneous runs apart, while a fixed name lets a later command read what
 * an earlier one made.
 */
const madeAt = (name?: string) => join(tmpdir(), `velaro-${process.pid}-${name}`);
/**
 * The last word names the result and the others go to ffmpeg as they are. -y overwrites, which is
 * needed because whole.mp4 is made more than once.
 */
const made = (...words: string[]) => {
  const path = madeAt(words.at(-1));
  execFileSync('ffmpeg', ['-v', 'error', '-y', ...words.slice(0, -1), path]);
  return readFileSync(path);
};
/**
 * execFileSync throws when the program is not there. This runs while the file loads, because runIf
 * needs its answer when the tests are declared.
 */
const hasFfmpeg = (() => {
  try {
    return execFileSync('ffmpeg', ['-version']).length > 0;
  } catch {
    return false;
  }
})();
/**
 * The first four words make the picture and the last four the sound, so source.slice(4) is sound
 * alone.
 */
const source = ['-f', 'lavfi', '-i', 'testsrc2=s=160x90:r=10:d=1', '-f', 'lavfi', '-i', 'sine=d=1'];

test.runIf(hasFfmpeg)('what browsers cannot play is converted', async () => {
  const old = made(...source, '-c:v', 'mpeg4', '-c:a', 'pcm_s16le', 'old.mov');
  const { asset } = await upload(old);
  const { StreamingUrls } = await streamOf(asset);
  const master = await (await get(StreamingUrls[0].Url, sanneId)).text();
  expect(master).toMatch(/CODECS="avc1\.\w+,mp4a\.40\.2"/);
});

/**
 * Ten seconds at 10 pictures each is 100 pictures, and -g 100 makes the first the one key picture.
 * A copy from second 6 therefore has to carry the earlier pictures along and mark them as not to
 * be shown.
 */
const longer = ['-f', 'lavfi', '-i', 'testsrc2=s=160x90:r=10:d=10', '-pix_fmt', 'yuv420p', '-g', '100'];
/** As a phone cuts off an end: the pictures stay, and the file says that it plays 4 seconds. */
function withoutEnd(whole: Buffer) {
  // Counted from the name of the box, the duration follows 4 bytes of name, 4 of version and
  // flags, and three fields of 4: 20 in all. In elst it follows the name, the version and the
  // count: 12. The last match is taken because the same letters could occur by chance in the
  // pictures before it. The buffer itself is changed.
  whole.writeUInt32BE(4000, whole.lastIndexOf('mvhd') + 20);
  whole.writeUInt32BE(4000, whole.lastIndexOf('elst') + 12);
  return whole;
}
test.runIf(hasFfmpeg).each([
  ['beginning', () => made('-ss', '6', '-i', madeAt('whole.mp4'), '-c', 'copy', 'cut.mp4')],
  ['end', withoutEnd],
])('the %s that was cut off a video is not streamed', async (_case, cut) => {
  // made() runs before cut(), so whole.mp4 is on disk when the first case reads it by name.
  const { asset } = await upload(cut(made(...longer, 'whole.mp4')));
  const { Url } = (await streamOf(asset)).StreamingUrls[0];
  const master = await (await get(Url, sanneId)).text();
  const playlist = await (await get(new URL(master.trim().split('\n').at(-1)!, Url).href, sanneId)).text();
  const parts = [...playlist.matchAll(/#EXTINF:([\d.]+)/g)].map(([, seconds]) => Number(seconds));
  // Precision 0 allows a difference under 0.5 seconds; a stream with the hidden pictures would
  // come to about 10. Without any segment reduce throws, and the test fails too.
  expect(parts.reduce((sum, seconds) => sum + seconds)).toBeCloseTo(4, 0);
});

test('a video that the server had no time to look at plays all the same', async () => {
  look.seconds = 0.001;
  const { asset, ErrorMessage } = await upload(clip);
  // Put back before the first expect, so that a failure there does not leave the short time to
  // later tests.
  look.seconds = 100;
  expect(ErrorMessage).toBe('');
  expect((await streamOf(asset)).StreamingUrls).toHaveLength(1);
});

test('a video that has arrived is sent again only when the server has dropped it', async () => {
  const film = new Blob([clip]);
  const send = () => upload(film, 'film.mp4');
  // The call reaches the server and its answer is lost: the phone reports a failure while the
  // video is already there.
  phone.unsteady(async (path, what) => !(path.includes('LaunchProcess') && what === 'answer'));
  expect((await send()).Result).toBe(false);
  phone.unsteady(async () => true);
  const { asset } = await send();
  expect((await send()).asset).toBe(asset);
  expect(await Video.count((q) => q.where('FileName', '=', 'film.mp4'))).toBe(1);

  // Without its asset LaunchProcess finds no file. The phone reports that once, and the next send
  // uploads the film anew.
  await UploadAsset.delete({ Name: `in-${asset}` });
  expect((await send()).ErrorMessage).toBe('Deze video is niet aangekomen. Kies hem opnieuw.');
  expect((await streamOf((await send()).asset)).StreamingUrls).toHaveLength(1);
});

test('ten players share one token', async () => {
  // A new person, so that no token from an earlier test is at hand. All ten calls start before the
  // first answer can come.
  const { app } = await server.person(bramId, load);
  const asked = vi.spyOn(server.http, 'inject');
  await Promise.all(Array.from({ length: 10 }, app.APIToken_Get));
  expect(JSON.stringify(asked.mock.calls).match(/GetMSAccessToken/g)).toHaveLength(1);
  asked.mockRestore();
});

const wrongKind = 'Dit soort bestand kun je hier niet gebruiken.';
// Each is sent as an .mp4 of type video/mp4, so the refusal has to come from the bytes. The first
// 3000 bytes of the clip still pass as a video by kind and fail when the server looks inside,
// after the file was stored; that file must go as well.
test.each([
  ['a text', () => Buffer.from('<script>alert(1)</script>'), wrongKind],
  ['a broken video', () => clip.subarray(0, 3000), 'Deze video is niet af te spelen. Kies een andere.'],
  ['nothing at all', () => Buffer.alloc(0), wrongKind],
])('%s is refused and leaves nothing', async (_case, content, reason) => {
  expect(await upload(content())).toMatchObject({ Result: false, ErrorMessage: reason });
  await leftNothing();
});

const unplayable = 'Deze video is niet af te spelen. Kies een andere.';
/**
 * One plain colour makes a small file, but a picture of 8192 by 8192 unpacks to 67,108,864 pixels.
 * The limit on file size would not stop it.
 */
const enormous = ['-f', 'lavfi', '-i', 'color=s=8192x8192:r=1:d=1', '-c:v', 'mjpeg'];
test.runIf(hasFfmpeg).each([
  ['a foreign container', source, 'other.webm', wrongKind],
  ['sound alone', source.slice(4), 'sound.mp4', unplayable],
  ['a picture that fills the memory', enormous, 'enormous.mov', unplayable],
])('%s is refused and leaves nothing', async (_case, words, name, reason) => {
  expect(await upload(made(...words, name))).toMatchObject({ Result: false, ErrorMessage: reason });
  await leftNothing();
});

test('a video takes the name of no other one and of no file: their rights go by it', async () => {
  const about = { Name: 'etalage.mp4', Kind: 'video', UserId: sanneId, IsParked: true };
  const file = await storeFile([clip], about, [{ types: ['video/mp4'], maxSize: Infinity }]);
  await addVideo('etalage', file, false);
  // A video's name, the id of a stored file and the empty name are each refused.
  for (const name of ['etalage', file.Id, ''])
    await expect(addVideo(name, file, false)).rejects.toThrow('Deze naam is al gebruikt.');
  await deleteVideo('etalage');
});

test('a video over the limit is refused while it comes', async () => {
  const limit = { Code: 'KOVAVIDEOMAXSIZE' };
  // The limit is read anew for each upload, so this works at once. It has to be lower than the
  // size of the clip.
  await GeneralConfiguration.update({ NumberValue: 0.1 }, limit);
  const failure = 'Dit bestand is te groot.';
  expect(await upload(new Blob([clip]))).toMatchObject({ Result: false, ErrorMessage: failure });
  await GeneralConfiguration.update({ NumberValue: 100 }, limit);
  await leftNothing();
});

test('an address for uploads serves one container for an hour', async () => {
  const asset = { AssetName: 'in-1', Permissions: 'ReadWrite' };
  await sanne.callMediaService('PUT', 'assets/in-1');
  await expect(bram.GetAssetSasUrls(asset)).rejects.toThrow('404');
  const { SasUrls } = await sanne.GetAssetSasUrls(asset);
  const [container] = await UploadAsset.rows((q) => q.where('Name', '=', 'in-1'));
  const put = async (address: string) => {
    // The signed address ends at the container, and the route wants a file name after it:
    // "/abc?sv=" becomes "/abc/a.mp4?sv=".
    const at = address.replace(/^http:..[^/]+/, origin).replace('?', '/a.mp4?');
    const reply = await fetch(at, { method: 'PUT', body: clip });
    return [reply.status, (await reply.json()).error?.message];
  };
  // Properly signed but over since a second, so it passes the signature check and reaches the one
  // on time.
  const expired = containerAddress(container.Container, -1);
  expect(await put(expired)).toEqual([403, 'Dit adres is verlopen. Kies de video opnieuw.']);
  const denied = [403, 'Dit adres geeft geen toegang.'];
  // Moves the end from a year 2xxx to 3xxx; the signature covers the end and no longer fits.
  expect(await put(SasUrls[0].replace(/se=2/, 'se=3'))).toEqual(denied);
  expect(await put(containerAddress('other', 60))).toEqual(denied);
  // Address and token both have most of their hour left, yet both stop working.
  gone.add(sanneId);
  expect(await put(SasUrls[0])).toEqual(denied);
  await expect(sanne.GetAssetSasUrls(asset)).rejects.toThrow('401');
  gone.clear();
  expect(onDisk()).toEqual(before);
  // Uploads into one container take turns, so the second finds the FileId of the first. Sorted as
  // text, 201 comes before 403.
  expect((await Promise.all([put(SasUrls[0]), put(SasUrls[0])])).sort()).toEqual([
    [201, undefined],
    [403, 'Op dit adres staat al een video.'],
  ]);
  // a phone that waits too long asks again
  const names = { Jobname: 'job-1', InputAssetName: 'in-1', OutputAssetName: 'one' };
  const launch = () => sanne.LaunchProcess({ ...names, TransformName: 'VelaroHls' });
  await Promise.all([launch(), launch()]);
  // Waits for the encoder, which would otherwise write to disk while the next test compares its
  // lists.
  await streamOf('one');
});

test('an upload that breaks off leaves nothing', async () => {
  await sanne.callMediaService('PUT', 'assets/in-2');
  const { SasUrls } = await sanne.GetAssetSasUrls({ AssetName: 'in-2', Permissions: 'ReadWrite' });
  const at = SasUrls[0].replace(/^http:..[^/]+/, origin).replace('?', '/a.mp4?');
  const sending = request(at, { method: 'PUT', headers: { 'content-length': clip.length } });
  // Destroying the request raises an error event, which would be thrown if nobody listened.
  sending.on('error', () => {});
  sending.write(clip.subarray(0, 50_000));
  // Breaking off before the file exists would prove nothing, so this waits until the first bytes
  // are on disk.
  await vi.waitFor(() => expect(onDisk()).toHaveLength(before.length + 1));
  sending.destroy();
  await vi.waitFor(leftNothing);
});

test('after a day only the videos that somebody uses are there', async () => {
  const [used, unused] = [await upload(clip, 'used.mp4'), await upload(clip, 'unused.mp4')];
  // Videos are encoded in order, so once this later one is done the other is too.
  await streamOf(unused.asset);
  expect(await takeVideo(sanneId, 'used.mp4')).toBe(used.asset);
  // 25 hours is just past the 24 that the hourly work allows. Without fake timers this moves the
  // date alone, and real timers keep running.
  vi.setSystemTime(Date.now() + 25 * 3_600_000);
  await doHourlyWork();
  vi.useRealTimers();
  expect((await Video.rows()).map(({ Name }) => Name)).toEqual([used.asset]);
  expect(await UploadAsset.count()).toBe(0);
  // What is left is the stream of the used video; its uploaded file has gone.
  expect(onDisk()).toHaveLength(1);
});

test('a video that waited for days is encoded all the same', async () => {
  await uploadDemoVideo(sanneId, 'late.mp4');
  // Taking the video marks it as used; otherwise the hourly work would delete it after a day.
  const asset = await takeVideo(sanneId, 'late.mp4');
  vi.setSystemTime(Date.now() + 25 * 3_600_000);
  await doHourlyWork();
  vi.useRealTimers();
  expect((await streamOf(asset!)).StreamingUrls).toHaveLength(1);
});
