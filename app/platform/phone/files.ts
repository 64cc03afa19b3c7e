// The app's own folder of temporary files, and the files that the user picked. Every file has an address ("uri"):
// on a phone its place in the cache folder; in a browser they stay in the page's memory.

import { type Answer, answer, type NoAnswer, valueOf } from './answer';
import { hasNativePlugin, isNative } from './platform';
import { addressInPage, Filesystem } from './plugins';

export interface PhoneFile {
  uri: string;
  name: string;
  type: string;
  size: number;
  content: Blob;
}

const folder = 'files';
const directory = 'CACHE';
const temporary = 'TEMPORARY';
const picked = 'picked://';

/** Only the last part of a path, without what could lead elsewhere or hide how it ends. */
export function safeFileName(name: string): string {
  const last = name
    .replace(/[\p{Cc}\p{Cf}]/gu, '')
    .split(/[\\/]/)
    .pop()!
    .trim();
  return /^\.*$/.test(last) ? 'bestand' : last;
}

const nameIn = (uri: string) => decodeURIComponent(uri.split('/').pop()!);

// what the user picked through the page stays where it is: the address only points to it
const held = new Map<string, Blob>();

/** Gives a picked file an address, without copying it. */
export function holdFile(content: Blob, name: string): PhoneFile {
  const uri = `${picked}${crypto.randomUUID()}/${encodeURIComponent(safeFileName(name))}`;
  held.set(uri, content);
  return { uri, name: safeFileName(name), type: content.type, size: content.size, content };
}

/** Whether this phone can keep files at all. */
export const areFilesAvailable = (): boolean => !isNative() || hasNativePlugin('Filesystem');

/** Writes a file of that name, in the place of an older one, and answers its address. */
export const writeFile = (name: string, content: Blob | Uint8Array): Promise<Answer<string>> =>
  answer(async () => {
    const safe = safeFileName(name);
    const blob = content instanceof Blob ? content : new Blob([content as Uint8Array<ArrayBuffer>]);
    if (isNative()) return writeOnPhone(`${folder}/${safe}`, blob);
    const uri = picked + encodeURIComponent(safe);
    held.set(uri, blob);
    return uri;
  });

async function writeOnPhone(path: string, blob: Blob): Promise<string> {
  // the bridge takes text: pieces of a multiple of three bytes join without a seam
  const piece = 3 * 512 * 1024;
  const { uri } = await Filesystem.writeFile({ path, directory, data: '', recursive: true });
  for (let at = 0; at < blob.size; at += piece) {
    await Filesystem.appendFile({ path, directory, data: await base64Of(blob.slice(at, at + piece)) });
  }
  return uri;
}

const base64Of = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });

/** The file behind an address, its content read only when somebody asks for it. */
export const readFile = (uri: string): Promise<Answer<PhoneFile>> =>
  answer(async () => {
    const content = held.get(uri) ?? (await contentOf(uri));
    return { uri, name: nameIn(uri), type: content.type, size: content.size, content };
  });

async function contentOf(uri: string): Promise<Blob> {
  if (!isNative()) throw new Error('Dit bestand bestaat niet meer.');
  const reply = await fetch(await addressInPage(uri));
  if (!reply.ok) throw new Error('Dit bestand bestaat niet meer.');
  return reply.blob();
}

/** Reads a file that a picker laid in the phone's temporary folder, and leaves none there. */
export const takeOutFile = (uri: string): Promise<Answer<PhoneFile>> =>
  answer(async () => {
    const { name, content } = valueOf(await readFile(uri));
    // by its name alone: a file that lies elsewhere is the user's own. What stays is gone at the sign-out
    await Filesystem.deleteFile({ path: name, directory: temporary }).catch(() => {});
    return holdFile(content, name);
  });

/** Copies a file into the app's folder under a name and answers the address of the copy. */
export const copyFile = (uri: string, name: string): Promise<Answer<string>> =>
  answer(async () => {
    if (isNative() && !held.has(uri)) {
      const to = `${folder}/${safeFileName(name)}`;
      await Filesystem.mkdir({ path: folder, directory, recursive: true }).catch(() => {}); // there already
      return (await Filesystem.copy({ from: uri, to, toDirectory: directory })).uri;
    }
    return valueOf(await writeFile(name, valueOf(await readFile(uri)).content));
  });

/** Deletes a file by its address; one that is gone already counts as deleted. */
export const deleteFile = (uri: string): Promise<Answer> =>
  answer(async () => {
    if (held.delete(uri) || uri.startsWith(picked)) return;
    if (isNative()) await Filesystem.deleteFile({ path: uri }).catch(ignoreMissing);
  });

const ignoreMissing = (error: NoAnswer) => {
  if (error.code !== 'OS-PLUG-FILE-0008') throw error;
};

/** Empties the folder, and those of the phone's pickers: no file outlives a sign-out. */
export const deleteAllFiles = (): Promise<Answer> =>
  answer(async () => {
    held.clear();
    if (isNative()) await deleteAllOnPhone();
  });

/** Each on its own: what cannot be deleted saves nothing else. */
async function deleteAllOnPhone() {
  const remove = (path: string, parent: 'CACHE' | 'EXTERNAL' | 'TEMPORARY') =>
    Filesystem.rmdir({ path, directory: parent, recursive: true });
  const { value } = await answer(() => Filesystem.readdir({ path: '', directory: temporary }));
  await Promise.allSettled([
    remove(folder, directory),
    // an app that is ended while Android's camera is open never hears of the photo
    remove('Pictures', 'EXTERNAL'),
    ...(value?.files ?? []).map(({ name, type }) => {
      if (type === 'file') return Filesystem.deleteFile({ path: name, directory: temporary });
      // copies that an iPhone makes for the page; the web view has folders of its own beside them
      return /Upload|-Inbox$/.test(name) && remove(name, temporary);
    }),
  ]);
}
