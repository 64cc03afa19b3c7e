// An Android phone's native side. The plug-ins' own types hold each option and answer; refusals are their sources' words.
import {
  appendFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { ActionSheetPlugin } from '@capacitor/action-sheet';
import type { AppPlugin } from '@capacitor/app';
import type { AppLauncherPlugin } from '@capacitor/app-launcher';
import type { BrowserPlugin } from '@capacitor/browser';
import type { CameraPlugin } from '@capacitor/camera';
import type { CapacitorHttp } from '@capacitor/core';
import type { DevicePlugin } from '@capacitor/device';
import type { DialogPlugin } from '@capacitor/dialog';
import type { FileViewerPlugin } from '@capacitor/file-viewer';
import type { FilesystemPlugin } from '@capacitor/filesystem';
import type { NetworkPlugin } from '@capacitor/network';
import type { SplashScreenPlugin } from '@capacitor/splash-screen';
import type { StatusBarPlugin } from '@capacitor/status-bar';
import type { MediaPlugin } from '@capacitor-community/media';
import type { FirebaseMessagingPlugin } from '@capacitor-firebase/messaging';
import { rejection } from './container';
import { environment, type Outside, type ServiceMessage } from './outside';

type Played<P> = {
  [K in keyof P]?: P[K] extends (...given: infer A) => Promise<infer R>
    ? (...given: A) => R | Promise<R>
    : never;
};

/**
 * Makes one phone: its state and the plug-in answers that work on it. Roads change the state and
 * the answers read it at each call, so a change counts from the next call on. The arrive function
 * is kept until a token exists, and is then filed under that token to receive messages.
 */
export function playAndroid(outside: Outside, arrive: (message: ServiceMessage) => unknown) {
  // A folder of its own for each phone, so that two phones in one road never see each other's
  // files.
  const disk = join(outside.folder, crypto.randomUUID());
  const phone = {
    version: '14',
    isSplashShown: true,
    /** What the clock stands on, as the app says. */
    clockOn: '',
    isClosed: false,
    safe: new Map<string, string>(),
    isSafeBusy: false,
    pushToken: '',
    channels: [] as string[],
    notifications: 'prompt' as 'prompt' | 'granted' | 'denied',
    refusesNotifications: false,
    /** What the phone's dialogs said. */
    dialogs: [] as string[],
    /** Why the camera gives no photo. */
    cameraRefusal: '',
    /** What the user presses in the next sheet. */
    choice: '',
    /** Addresses that went to the browser over the app, and to other apps. */
    browsed: [] as string[],
    launched: [] as string[],
    apps: [] as string[],
    /** Contents of the files that went to the viewer and the gallery. */
    viewed: [] as Buffer[],
    saved: [] as Buffer[],
    /** What lies in the app's folders, for anybody who opens the phone to read. */
    files: () => (readdirSync(disk, { recursive: true }) as string[]).filter((name) => /\.\w+$/.test(name)),
    /** The app was ended before it had heard of these. */
    leavePhotos: () => [photo('EXTERNAL/Pictures'), photo('CACHE')],
  };

  // With a directory the path lies under this phone's disk, and TEMPORARY and CACHE are one
  // folder: a.jpg in TEMPORARY becomes CACHE/a.jpg. Without one the path must be a file address,
  // which is decoded on the way.
  const placeOf = ({ path, directory }: { path: string; directory?: string }) =>
    directory ? join(disk, directory.replace('TEMPORARY', 'CACHE'), path) : fileURLToPath(path);
  // Checks first, so that the app gets the plug-in's words and code for a missing file and not
  // Node's own error.
  const existing = (place: string) => {
    if (!existsSync(place)) throw rejection('failed because file does not exist.', 'OS-PLUG-FILE-0008');
    return place;
  };
  // Runs the step only when the safe is free, so a refused write or removal changes nothing.
  const inSafe = <T>(step: () => T) => {
    if (phone.isSafeBusy) throw rejection('An OS error occurred', 'osError');
    return step();
  };
  /** The camera writes into a folder of its own, the picker copies into the cache. */
  function photo(folder: 'EXTERNAL/Pictures' | 'CACHE') {
    // Thrown before anything is copied, so a refusal leaves no file. It holds for the picker and
    // for leavePhotos too, as all go through here.
    if (phone.cameraRefusal) throw rejection(phone.cameraRefusal);
    const place = join(disk, folder, `image:${crypto.randomUUID()}.jpg`);
    cpSync(join(outside.folder, 'photo.jpg'), place);
    // The file's name holds a colon, which the address carries as %3A. Whoever uses the address as
    // a path without decoding it finds no file; placeOf does decode it.
    return {
      path: pathToFileURL(place).href.replace('image:', 'image%3A'),
      webPath: `/_capacitor_file_${place}`,
      format: 'jpeg',
      saved: false,
    };
  }
  type Secret = { prefixedKey: string; data: string };

  const answers = {
    ActionSheet: {
      showActions({ options }) {
        // Takes the first option that contains the choice, so a part of a title will do: ownloaden
        // fits with either a small or a capital D.
        const index = options.findIndex(({ title }) => title.includes(phone.choice));
        // Fails with the titles that were on offer, since an index of -1 would look to the app
        // like an answer.
        if (index < 0) throw new Error(`no "${phone.choice}" among ${options.map(({ title }) => title)}`);
        return { index, canceled: false };
      },
    } satisfies Played<ActionSheetPlugin>,
    App: {
      getInfo: () => ({ id: environment.appId, name: environment.name, version: '1.0.0', build: '10000' }),
      // Only notes the closing; the page runs on, and the road reads the field.
      exitApp: () => void Object.assign(phone, { isClosed: true }),
    } satisfies Played<AppPlugin>,
    AppLauncher: {
      canOpenUrl: ({ url }) => ({ value: phone.apps.includes(url) }),
      // push returns the new length, which is at least 1, so each address counts as opened, also
      // that of an app the phone doesn't have.
      openUrl: ({ url }) => ({ completed: phone.launched.push(url) > 0 }),
    } satisfies Played<AppLauncherPlugin>,
    Browser: { open: ({ url }) => void phone.browsed.push(url), close() {} } satisfies Played<BrowserPlugin>,
    Camera: {
      getPhoto({ resultType, source }) {
        // The source decides the folder, and with it where the app must clear up afterwards.
        const made = photo(source === 'CAMERA' ? 'EXTERNAL/Pictures' : 'CACHE');
        if (resultType === 'uri') return made;
        // Asked for as data, the photo travels in the answer and its file goes at once. Asked for
        // as an address, the file stays until the app deletes it.
        const content = readFileSync(placeOf(made));
        rmSync(placeOf(made));
        return {
          dataUrl: `data:image/jpeg;base64,${content.toString('base64')}`,
          format: 'jpeg',
          saved: false,
        };
      },
      pickImages: () => ({ photos: [photo('CACHE')] }),
    } satisfies Played<CameraPlugin>,
    CapacitorHttp: {
      async request({ url, method, headers, data }) {
        // Sent from Node and not from the page, so the browser's rules for other origins don't
        // apply. A reply that isn't JSON makes the call fail.
        const reply = await fetch(url, { method, headers, body: data });
        return { url, status: reply.status, headers: {}, data: await reply.json() };
      },
    } satisfies Played<typeof CapacitorHttp>,
    Device: {
      // The folder's random name serves as the device's identity: the same at each start of this
      // phone, different for another.
      getId: () => ({ identifier: basename(disk) }),
      getInfo: () => ({
        ...{ platform: 'android', operatingSystem: 'android', osVersion: phone.version },
        ...{ model: 'Played', manufacturer: 'VORA', isVirtual: true, webViewVersion: '' },
      }),
    } satisfies Played<DevicePlugin>,
    Dialog: {
      alert: ({ message }) => void phone.dialogs.push(message),
      confirm({ message }) {
        phone.dialogs.push(message);
        // The question is noted and the answer is no, so nothing that hangs on a yes goes ahead.
        return { value: false };
      },
    } satisfies Played<DialogPlugin>,
    Filesystem: {
      writeFile(file) {
        // Without recursive, a write into a folder that isn't there fails.
        if (file.recursive) mkdirSync(dirname(placeOf(file)), { recursive: true });
        writeFileSync(placeOf(file), String(file.data), 'base64');
        return { uri: pathToFileURL(placeOf(file)).href };
      },
      // Each piece is decoded by itself, so a long file must be cut at multiples of four base64
      // characters; a cut elsewhere loses bits at the seam.
      appendFile: (file) => appendFileSync(placeOf(file), file.data, 'base64'),
      deleteFile: (file) => rmSync(existing(placeOf(file))),
      readdir: (folder) => ({
        files: readdirSync(existing(placeOf(folder)), { withFileTypes: true }).map((entry) => ({
          ...{ name: entry.name, type: entry.isFile() ? 'file' : 'directory' },
          ...{ size: 0, mtime: 0, uri: '' },
        })),
      }),
      rmdir: (folder) => rmSync(existing(placeOf(folder)), { recursive: folder.recursive }),
      mkdir: (folder) => void mkdirSync(placeOf(folder), { recursive: folder.recursive }),
      // Without a toDirectory the copy stays in the source's directory. The source must exist, or
      // the plug-in's rejection follows.
      copy({ from, directory, to, toDirectory = directory }) {
        const place = placeOf({ path: to, directory: toDirectory });
        cpSync(existing(placeOf({ path: from, directory })), place);
        return { uri: pathToFileURL(place).href };
      },
    } satisfies Played<FilesystemPlugin>,
    FileViewer: {
      // Keeps the contents and not the path, so a road can still read the document after the app
      // has deleted its file.
      openDocumentFromLocalPath: (file) => void phone.viewed.push(readFileSync(placeOf(file))),
    } satisfies Played<FileViewerPlugin>,
    FirebaseMessaging: {
      createChannel: ({ id }) => void phone.channels.push(id),
      checkPermissions: () => ({ receive: phone.notifications }),
      // The answer is remembered, so checkPermissions gives the same from then on, until a road
      // changes it as the phone's settings would.
      requestPermissions() {
        phone.notifications = phone.refusesNotifications ? 'denied' : 'granted';
        return { receive: phone.notifications };
      },
      getToken() {
        // Makes a token once and gives the same one on later calls. Filing arrive under it is what
        // lets messages for that token reach this phone.
        phone.pushToken ||= crypto.randomUUID();
        outside.phones.set(phone.pushToken, arrive);
        return { token: phone.pushToken };
      },
      deleteToken() {
        // Unfiled while the token is still known; emptied first, the old entry would stay and go
        // on receiving. The next getToken makes a new one.
        outside.phones.delete(phone.pushToken);
        phone.pushToken = '';
      },
      removeAllDeliveredNotifications() {},
    } satisfies Played<FirebaseMessagingPlugin>,
    Media: {
      getAlbumsPath: () => ({ path: disk }),
      createAlbum({ name }) {
        // A recursive mkdirSync returns the first folder it made, or undefined when all were there
        // already, and that is how an existing album shows.
        if (!mkdirSync(join(disk, name), { recursive: true }))
          throw rejection('Album already exists', 'filesystemError');
      },
      savePhoto({ path, albumIdentifier = '' } = { path: '' }) {
        // The identifier is the album's full path under getAlbumsPath, so the album must have been
        // created before a photo can go in.
        if (!existsSync(albumIdentifier)) throw rejection('Album identifier required', 'argumentError');
        // Only the contents are kept for the road; no file is written to the album, although the
        // answer names a path in it.
        phone.saved.push(readFileSync(placeOf({ path })));
        return { filePath: join(albumIdentifier, basename(path)) };
      },
    } satisfies Played<MediaPlugin>,
    Network: {
      getStatus: () => ({ connected: true, connectionType: 'wifi' }),
    } satisfies Played<NetworkPlugin>,
    SecureStorage: {
      // A key that isn't there gives null, which the app can tell from a busy safe, as that
      // rejects.
      internalGetItem: ({ prefixedKey }: Secret) =>
        inSafe(() => ({ data: phone.safe.get(prefixedKey) ?? null })),
      internalSetItem: ({ prefixedKey, data }: Secret) =>
        inSafe(() => void phone.safe.set(prefixedKey, data)),
      // Removing a key that isn't there is no error: success is simply false.
      internalRemoveItem: ({ prefixedKey }: Secret) =>
        inSafe(() => ({ success: phone.safe.delete(prefixedKey) })),
    },
    SplashScreen: {
      show: () => void Object.assign(phone, { isSplashShown: true }),
      hide: () => void Object.assign(phone, { isSplashShown: false }),
    } satisfies Played<SplashScreenPlugin>,
    StatusBar: {
      setBackgroundColor() {},
      // The style is all that is kept of the status bar; roads wait on it to know which kind of
      // screen is up.
      setStyle: ({ style }) => void Object.assign(phone, { clockOn: style }),
      setOverlaysWebView() {},
      hide() {},
      show() {},
    } satisfies Played<StatusBarPlugin>,
  };
  // Both share the one phone object, so callers must change its fields and not a copy of it, or
  // the answers won't notice.
  return { phone, answers };
}
