// The container of an installed app. Its own JavaScript and that of the plug-ins run; only the native side is played.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { pluginPackages } from '../../phone/web.mjs';

const container = 'node_modules/@capacitor/android/capacitor';
/**
 * The paths are relative, so the process has to run from the root of the repository. In a
 * recursive listing parentPath is the folder of the entry itself, which is why it is joined here
 * and not the folder asked for.
 */
const sourcesIn = (folder: string) =>
  readdirSync(join(folder, 'src/main'), { recursive: true, withFileTypes: true })
    .filter(({ name }) => /\.(java|kt)$/.test(name))
    .map(({ parentPath, name }) => readFileSync(join(parentPath, name), 'utf8'));

/** The plug-ins and their methods as their native sources declare them: any other call fails, as on a phone. */
function pluginHeaders(hasPushProject: boolean) {
  const folders = pluginPackages(hasPushProject).map((name: string) => `node_modules/${name}/android`);
  return [container, ...folders].flatMap(sourcesIn).flatMap((source) => {
    // An explicit name in the annotation wins; without one the name of the class counts. A source
    // with neither leaves name undefined and adds no plug-in.
    const [, name] =
      /^@CapacitorPlugin\(\s*name = "(\w+)"/m.exec(source) ??
      /^@CapacitorPlugin\b[\s\S]*?^public class (\w+)/m.exec(source) ??
      [];
    if (!name) return [];
    const declared = [...source.matchAll(/@PluginMethod[\s\S]*?(?:void|fun) (\w+)\(/g)];
    const methods = declared.map(([, method]) => ({ name: method, rtype: 'promise' }));
    return [{ name, methods: [...methods, { name: 'addListener' }, { name: 'removeListener' }] }];
  });
}

/**
 * eventName and callbackId are there only for addListener and removeListener; for other methods
 * options is whatever the app passed.
 */
interface Call {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: { eventName: string; callbackId: string };
}
/**
 * The never lets each answer declare the type of its own options.
 */
export type Answers = Record<string, Record<string, ((options: never) => unknown) | undefined>>;

/** How a plug-in says no. */
export const rejection = (message: string, code?: string) => ({ message, code });

/** Puts the container around the page; answers how the native side tells it of an event. */
export async function contain(page: Page, answers: Answers, hasPushProject: boolean) {
  let listeners: Call[] = [];
  /** What the container keeps until somebody listens. */
  const kept = new Map<string, object>();
  const toPage = (script: string) => page.evaluate(script).catch(() => {}); // the app was ended meanwhile
  const reply = ({ callbackId }: Call, result: object) =>
    toPage(`Capacitor.fromNative(${JSON.stringify({ callbackId, ...result })})`);

  // The event is written as "Plugin.event". Only one payload is kept for each event, so a later
  // one replaces an earlier one that nobody has heard. With save the page holds on to the callback
  // for the next event.
  async function tell(event: string, data: object = {}, { isKept = false } = {}) {
    const hearing = listeners.filter(({ pluginId, options }) => `${pluginId}.${options.eventName}` === event);
    if (isKept && hearing.length === 0) kept.set(event, data);
    for (const call of hearing) await reply(call, { success: true, save: true, data });
  }

  async function called(call: Call) {
    const { pluginId, methodName, options } = call;
    if (methodName === 'removeListener') {
      // This is the callback of the earlier addListener call, not that of the removal.
      listeners = listeners.filter(({ callbackId }) => callbackId !== options.callbackId);
    } else if (methodName === 'addListener') {
      // The listener has to be in the list before tell runs below, or the kept event would find
      // nobody again.
      listeners.push(call);
      const event = `${pluginId}.${options.eventName}`;
      const data = kept.get(event);
      // delete answers whether something was kept, so an event is handed over once, to the first
      // listener that comes.
      if (kept.delete(event)) await tell(event, data);
    } else {
      const answer = answers[pluginId]?.[methodName];
      if (!answer) return toPage(`console.error('nobody plays ${pluginId}.${methodName}')`);
      try {
        await reply(call, { success: true, save: false, data: await answer(options as never) });
      } catch (error) {
        // An Error is a fault in the played side and is shown in the page's console; a thrown
        // rejection goes to the app alone.
        if (error instanceof Error) await toPage(`console.error(${JSON.stringify(error.stack)})`);
        await reply(call, { success: false, save: false, error });
      }
    }
  }

  // The page does not wait for this call: the result comes back later through
  // Capacitor.fromNative, matched by callbackId.
  await page.exposeFunction('toNative', (message: string) => void called(JSON.parse(message)));
  // Runs in each new document before its own scripts. The check on the protocol leaves about:blank
  // alone, and androidBridge must stand before the bridge script that follows it.
  await page.addInitScript(`
    if (location.protocol === 'http:') {
      delete window.Notification;
      window.androidBridge = { postMessage: (message) => toNative(message) };
      window.WEBVIEW_SERVER_URL = location.origin;
      window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(pluginHeaders(hasPushProject))} };
      ${readFileSync(`${container}/src/main/assets/native-bridge.js`, 'utf8')}
      // the app may make an answer of a method that does not exist; a road may not
      Capacitor.PluginHeaders = Capacitor.PluginHeaders.map(({ name, methods }) => ({
        name,
        methods: Object.assign(methods, {
          find: (fits) => Array.prototype.find.call(methods, fits) ?? (name === 'SecureStorage' ? undefined : void console.error(name + ' lacks a method')),
        }),
      }));
    }`);

  // Leaving the page ends its callbacks, so the listeners go too. What is kept stays: an event
  // told between end and the next start still reaches the app.
  async function end() {
    await page.goto('about:blank');
    listeners = [];
  }
  return { tell, end };
}
