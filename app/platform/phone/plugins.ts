// The container's plug-ins; no other file may import them. A plug-in answers to every name, also to "then", so a
// promise that is given one never settles. Here none is ever handed out: what is exported passes each call on.
import type { FirebaseMessagingPlugin } from '@capacitor-firebase/messaging';
import { log } from '../log';
import { cancelled, missing, NoAnswer } from './answer';

/** Options as they travel: a plug-in's named values are texts. */
type Plain<T> = unknown extends T ? T : T extends string ? `${T}` : { [K in keyof T]: Plain<T[K]> };
type Calls<P> = {
  [K in keyof P]: K extends 'addListener'
    ? P[K]
    : P[K] extends (...given: infer A extends unknown[]) => infer R
      ? (...given: Plain<A>) => R
      : never;
};

/** For what the phone does by itself. */
const patience = 10_000;

/** `what` names it to the user; `takesLong` are the methods that wait for the user or the network. */
function plugin<P extends object>(
  what: string,
  load: () => Promise<{ loaded: P }>,
  ...takesLong: (keyof P)[]
): Calls<P> {
  async function call(method: string, given: unknown[]) {
    let timer: ReturnType<typeof setTimeout> | undefined;
    try {
      const { loaded } = await load();
      return await new Promise((resolve, reject) => {
        if (!takesLong.some((name) => name === method))
          timer = setTimeout(() => reject(new Error('no answer')), patience);
        Object(loaded)
          [method](...given)
          .then(resolve, reject);
      });
    } catch (error) {
      throw forUser(what, method, error);
    } finally {
      clearTimeout(timer);
    }
  }
  return new Proxy({} as Calls<P>, {
    get: (_none, method) =>
      method === 'then' ? undefined : (...given: unknown[]) => call(String(method), given),
  });
}

/** Plug-ins tell why they failed in English, and mostly in words alone. */
function forUser(what: string, method: string, error: unknown): NoAnswer {
  const { code = '', message = '' } = (error ?? {}) as { code?: string; message?: string };
  if (/cancel/i.test(message)) return cancelled();
  log('phone', `${what}, ${method}: ${code || 'failed'}`); // the words may hold a file's name
  if (code === 'UNIMPLEMENTED' || code === 'UNAVAILABLE') return missing(what);
  const text = /denied/i.test(code + message)
    ? `${what} mag niet van je telefoon. Geef Velaro toegang in de instellingen.`
    : `${what} lukt nu niet. Probeer het opnieuw.`;
  return new NoAnswer('failed', text, code);
}

function from<M, N extends keyof M>(load: () => Promise<M>, name: N) {
  let made: Promise<{ loaded: M[N] }> | undefined;
  return () => (made ??= load().then((module) => ({ loaded: module[name] })));
}
const core = () => import('@capacitor/core');

/** Without its package's half for browsers, or without a package at all. */
const named = <P>(name: string) => {
  let made: Promise<{ loaded: P }> | undefined;
  return () => (made ??= core().then(({ registerPlugin }) => ({ loaded: registerPlugin<P>(name) })));
};
/** A plug-in that some containers carry of their own. It keeps its own ways of failing. */
export function ownPlugin<P>(name: string) {
  const load = named<P>(name);
  return async <T>(use: (plugin: P) => Promise<T>): Promise<T> => use((await load()).loaded);
}

/** Where the page can fetch a file of the phone. */
export const addressInPage = async (uri: string) => (await core()).Capacitor.convertFileSrc(uri);

export const ActionSheet = plugin(
  'Het tonen van de keuzes',
  from(() => import('@capacitor/action-sheet'), 'ActionSheet'),
  'showActions',
);
export const App = plugin(
  'Dit',
  from(() => import('@capacitor/app'), 'App'),
);
export const AppLauncher = plugin(
  'Een andere app openen',
  from(() => import('@capacitor/app-launcher'), 'AppLauncher'),
  'openUrl',
);
export const Browser = plugin(
  'De browser openen',
  from(() => import('@capacitor/browser'), 'Browser'),
);
export const Camera = plugin(
  'Een foto maken of kiezen',
  from(() => import('@capacitor/camera'), 'Camera'),
  'getPhoto',
  'pickImages',
);
export const Device = plugin(
  'Dit',
  from(() => import('@capacitor/device'), 'Device'),
);
export const Dialog = plugin(
  'Het tonen van de vraag',
  from(() => import('@capacitor/dialog'), 'Dialog'),
  'alert',
  'confirm',
);
export const Filesystem = plugin(
  'Een bestand bewaren',
  from(() => import('@capacitor/filesystem'), 'Filesystem'),
  'copy',
);
export const FileViewer = plugin(
  'Dit bestand openen',
  from(() => import('@capacitor/file-viewer'), 'FileViewer'),
  'openDocumentFromLocalPath',
);
export const Http = plugin('Verbinding maken', from(core, 'CapacitorHttp'), 'request');
export const IsRoot = plugin(
  'Dit',
  from(() => import('@capgo/capacitor-is-root'), 'IsRoot'),
);
export const Keyboard = plugin(
  'Dit',
  from(() => import('@capacitor/keyboard'), 'Keyboard'),
);
export const Media = plugin(
  'Een foto bewaren',
  from(() => import('@capacitor-community/media'), 'Media'),
  'savePhoto',
);
export const Messaging = plugin(
  'Meldingen ontvangen',
  named<FirebaseMessagingPlugin>('FirebaseMessaging'),
  'requestPermissions',
);
export const NativeSettings = plugin(
  'De instellingen openen',
  from(() => import('capacitor-native-settings'), 'NativeSettings'),
  'open',
);
export const Network = plugin(
  'Dit',
  from(() => import('@capacitor/network'), 'Network'),
);
export const SecureStorage = plugin(
  'De kluis van je telefoon openen',
  from(() => import('@aparajita/capacitor-secure-storage'), 'SecureStorage'),
);
export const SplashScreen = plugin(
  'Dit',
  from(() => import('@capacitor/splash-screen'), 'SplashScreen'),
);
export const StatusBar = plugin(
  'Dit',
  from(() => import('@capacitor/status-bar'), 'StatusBar'),
);
