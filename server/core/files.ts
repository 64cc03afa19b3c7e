// Files that people share. They are streamed into the data folder, and go only to those who may read them.
import { randomUUID } from 'node:crypto';
import { createWriteStream, mkdirSync } from 'node:fs';
import { readdir, readFile as readWhole, rm, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { boolean, dateTime, longInteger, now, type RecordOf, record, reference, text } from '#app/platform';
import { type Caller, Refusal, signedIn } from './actions';
import { table, type Within } from './database';
import { inDataFolder, isSignedAs, sign } from './dataFolder';
import { smallCopy, withoutTags } from './images';
import { addRoutes, caller } from './routes';
import { settings } from './settings';
import { everyHour, hoursAgo } from './upkeep';

const StoredFileRec = record('StoredFile', {
  /** Unguessable; it stands in the file's address. */
  Id: text,
  Name: text,
  /** As the bytes tell it. */
  MimeType: text,
  Size: longInteger,
  /** Which feature's rule says who may read it. */
  Kind: text,
  /** Who brought it. */
  UserId: reference,
  CreatedOn: dateTime,
  /** No feature has taken it yet: after a day it is deleted. */
  IsParked: boolean,
  /** Its name on disk. */
  Place: text,
});
export type StoredFile = RecordOf<typeof StoredFileRec>;
const StoredFile = table('StoredFile', StoredFileRec, { indexes: [['Place'], ['UserId', 'IsParked']] });

/** Types and the size in bytes that they may have. */
export interface Accepted {
  types: readonly string[];
  maxSize: number;
}

const folder = () => inDataFolder('files');
export const pathOf = (file: StoredFile) => join(folder(), file.Place);

/** A file exists from the moment that its row does: what a broken upload leaves is deleted at once or at the next start. */
export async function storeFile(
  content: Iterable<Uint8Array> | AsyncIterable<Uint8Array>,
  about: Pick<StoredFile, 'Name' | 'Kind' | 'UserId'> & Partial<Pick<StoredFile, 'Id' | 'IsParked'>>,
  accepted: readonly Accepted[],
): Promise<StoredFile> {
  const Place = randomUUID();
  const path = join(folder(), Place);
  const largest = Math.max(...accepted.map(({ maxSize }) => maxSize));
  let Size = 0;
  async function* measured() {
    for await (const part of content) {
      Size += part.length;
      if (Size > largest) throw tooLarge();
      yield part;
    }
  }
  try {
    mkdirSync(folder(), { recursive: true });
    await pipeline(measured, createWriteStream(path, { flags: 'wx', mode: 0o600 }));
    const { MimeType, Name } = await identify(path, about.Name);
    const fitting = accepted.find(({ types }) => types.includes(MimeType));
    if (!fitting) throw new Refusal('Dit soort bestand kun je hier niet gebruiken.');
    if (Size > fitting.maxSize) throw tooLarge();
    // who may see a photo may not know from it where its maker lives
    const photo = MimeType === 'image/jpeg' && (await withoutTags(about.UserId, path));
    if (photo) {
      await writeFile(path, photo);
      Size = photo.length;
    }
    if (about.IsParked && (await waitingOf(about.UserId)) >= mostWaiting)
      throw new Refusal('Je hebt te veel bestanden klaargezet. Probeer het morgen opnieuw.', 'too-many');
    const file = StoredFileRec({ Id: randomUUID(), ...about, Name, MimeType, Size, Place, CreatedOn: now() });
    await StoredFile.create(file);
    return file;
  } catch (error) {
    await rm(path, { force: true });
    throw error;
  }
}

/** The small copy of a stored picture as a file of its own, parked like any other; refuses what is no picture. */
export async function storeSmallCopy(file: StoredFile): Promise<string> {
  const content = await smallCopy(file.UserId, pathOf(file), 480).catch(() => {
    throw new Refusal('Deze afbeelding is niet te openen.');
  });
  const about = { Name: file.Name, Kind: file.Kind, UserId: file.UserId, IsParked: true };
  return (await storeFile([content], about, [{ types: ['image/jpeg'], maxSize: Infinity }])).Id;
}

/** What one person may bring in a day without using it, small copies included. */
const mostWaiting = 500;
const waitingOf = (UserId: number) =>
  StoredFile.count((q) => q.where('UserId', '=', UserId).where('IsParked', '=', true));

const tooLarge = () => new Refusal('Dit bestand is te groot.', 'too-large');

// the older office formats look alike from the inside
const olderOffice: Record<string, string> = {
  '.doc': 'application/msword',
  '.xls': 'application/vnd.ms-excel',
  '.ppt': 'application/vnd.ms-powerpoint',
};
/** The type as the bytes tell it, and a name that ends accordingly: a phone opens a file by its ending. */
async function identify(path: string, name: string) {
  const { fileTypeFromFile } = await import('file-type');
  const ending = extname(name).toLowerCase();
  const found = await fileTypeFromFile(path);
  // plain text has no mark of its own
  if (!found) return { MimeType: ending === '.txt' ? 'text/plain' : 'application/octet-stream', Name: name };
  if (found.mime === 'application/x-cfb') return { MimeType: olderOffice[ending] ?? found.mime, Name: name };
  // a video is only ever streamed, and is found again by the name that its sender gave it
  const fits = ending.replace('.jpeg', '.jpg') === `.${found.ext}` || found.mime.startsWith('video/');
  return { MimeType: found.mime, Name: fits ? name : `${name}.${found.ext}` };
}

type Check = (file: StoredFile, caller: Caller) => boolean | Promise<boolean>;
const checks = new Map<string, Check>();

/** Says who may read the files of a kind. Without a rule, and while a file is parked, only its owner may. */
export function mayRead(kind: string, check: Check) {
  if (checks.has(kind)) throw new Error(`${kind} has a rule already`);
  checks.set(kind, check);
}

/** By identifier or by address, plain or signed; refused to a caller who may not read it. */
export async function findFile(idOrAddress: string, asking: Caller): Promise<StoredFile> {
  signedIn(asking);
  const file = await fileAt(/\/files\/([^/?]+)/.exec(idOrAddress)?.[1] ?? idOrAddress);
  const check = file && !file.IsParked && checks.get(file.Kind);
  const allowed = check ? await check(file, asking) : file?.UserId === asking.userId;
  if (!file || !allowed) throw new Refusal('Dit bestand is er niet meer, of is niet met je gedeeld.');
  return file;
}
/** Without asking who may read it. */
export const fileAt = (id: string) => StoredFile.first((q) => q.where('Id', '=', id));

export async function readFile(idOrAddress: string, asking: Caller) {
  const file = await findFile(idOrAddress, asking);
  return { ...file, Content: new Uint8Array(await readWhole(pathOf(file))) };
}

/** For the app's own pages, which have a session. Store the identifier, not the address: the server may move. */
export const addressOf = ({ Id, Name }: Pick<StoredFile, 'Id' | 'Name'>) =>
  `${settings.origin}/files/${Id}/${encodeURIComponent(Name)}`;

/** Opens this one file without a session, for some minutes. */
export async function signedAddress(idOrAddress: string, asking: Caller, minutes = 5): Promise<string> {
  const file = await findFile(idOrAddress, asking);
  const until = Math.ceil(Date.now() / 1000 + minutes * 60);
  return `${addressOf(file)}?until=${until}&signature=${sign(`file ${file.Id} ${until}`)}`;
}

/** A feature takes a parked file: from now on it stays, and the feature's rule holds. */
export const keepFile = (Id: string, Kind: string, within?: Within) =>
  StoredFile.update({ Kind, IsParked: false }, { Id }, within);
/** No feature needs it any more: it goes a day after it came. */
export const parkFile = (Id: string) => StoredFile.update({ IsParked: true }, { Id });

export async function deleteFile(Id: string) {
  const file = await fileAt(Id);
  if (!file) return;
  await StoredFile.delete({ Id });
  await rm(pathOf(file), { force: true });
}

/** What nobody took within a day. */
async function deleteForgottenFiles() {
  const forgotten = await StoredFile.rows((q) =>
    q.where('IsParked', '=', true).where('CreatedOn', '<', hoursAgo(24)),
  );
  for (const { Id } of forgotten) await deleteFile(Id);
}

everyHour(deleteForgottenFiles);

/** At the start, when nothing is coming in: deletes the beginnings of files that never came whole. */
export async function deleteBrokenFiles() {
  mkdirSync(folder(), { recursive: true });
  for (const Place of await readdir(folder())) {
    if (!(await StoredFile.count((q) => q.where('Place', '=', Place))))
      await rm(join(folder(), Place), { force: true });
  }
}

const opensInPage = (type: string) =>
  /^(image|video)\//.test(type) ? !type.startsWith('image/svg') : type === 'application/pdf';

const headerText = (name: string) =>
  encodeURIComponent(name).replace(/['()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);

addRoutes((app) => {
  app.get<{ Params: { id: string }; Querystring: { until?: string; signature?: string } }>(
    '/files/:id/*',
    { config: { takesPass: true } },
    async (request, reply) => {
      const { until, signature = '' } = request.query;
      const { id } = request.params;
      const inTime = Number(until) * 1000 > Date.now() && isSignedAs(`file ${id} ${until}`, signature);
      if (until && !inTime) throw new Refusal('Deze link is verlopen. Open het bestand opnieuw in de app.');
      const file = until ? await fileAt(id) : await findFile(id, await caller(request, reply));
      if (!file) throw new Refusal('Dit bestand is er niet meer.');
      const shown = opensInPage(file.MimeType) ? 'inline' : 'attachment';
      reply.headers({
        'content-type': file.MimeType,
        'content-disposition': `${shown}; filename*=UTF-8''${headerText(file.Name)}`,
        'cache-control': until ? 'private, no-store' : 'private, max-age=86400, immutable',
        // the next user of this browser has another session, and asks again
        vary: 'cookie',
      });
      return reply.sendFile(file.Place, folder(), { contentType: false, cacheControl: false });
    },
  );
});
