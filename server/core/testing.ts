// For tests: the real server in this process, and people whose phones are real too, with a store of their own.
import './timeZone';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { vi } from 'vitest';
import type { PushMessage } from '#app/platform/calls/pushMessage';
import { openDatabase } from './database';
import { useDataFolder } from './dataFolder';
import { createServer } from './http';
import { showFaultsWith } from './log';
import { listenForPushes } from './pushes';
import { callerOf, cookieName } from './sessions';

type Wait = (path: string, what: 'request' | 'answer') => Promise<boolean>;

export interface Person<T> {
  userId: number;
  /** The app's modules as this person's phone holds them. */
  app: T;
  /** Pushes in the order of their coming. */
  pushes: PushMessage[];
  /** Cuts this phone off the network, or connects it again. */
  offline(isOffline: boolean): void;
  /** Waits before each request and each answer, so that they overtake each other; false loses it. */
  unsteady(wait: Wait): void;
}

/** Call it before the first `person`; answers how to end it. */
export function startTestServer(limits = { inSession: Infinity, without: Infinity }) {
  const folder = mkdtempSync(join(tmpdir(), 'velaro-'));
  useDataFolder(folder);
  showFaultsWith((place, error) => console.error(place, error));
  const close = openDatabase(':memory:');
  const http = createServer(limits);
  const listening: (() => void)[] = [];

  /**
   * Somebody with a phone: `const sanne = await server.person(1, async () => ({ ...(await import('#app/…')) }))`.
   * Every phone loads the app's modules anew, so import them there and not at the head of the test.
   */
  async function person<T>(userId: number, load: () => Promise<T>): Promise<Person<T>> {
    let cookie = '';
    const keep = (token?: string) => {
      cookie = token ? `${cookieName}=${token}` : '';
    };
    if (userId) await (await callerOf(undefined, keep)).signIn(userId);
    vi.resetModules();
    const { useTransport } = await import('#app/platform/calls/serverCall');
    const { CommunicationFailure } = await import('#app/platform/failures');
    const { store } = await import('#app/platform/store/store');
    const { openMemory } = await import('#app/platform/store/engine/engine');
    const { readSession } = await import('#app/platform/calls/session');
    let isOffline = false;
    let wait: Wait = async () => true;
    const travel = async (...leg: Parameters<Wait>) => {
      if (isOffline || !(await wait(...leg))) throw new CommunicationFailure('no connection');
    };
    useTransport(async (method, path, body) => {
      await travel(path, 'request');
      const headers = { cookie, 'x-velaro': '1', ...(body && { 'content-type': 'application/json' }) };
      const reply = await http.inject({ method: method as 'GET', url: `/${path}`, payload: body, headers });
      const set = reply.cookies.find(({ name }) => name === cookieName);
      if (set) keep(set.value);
      await travel(path, 'answer');
      return { status: reply.statusCode, text: reply.payload };
    });
    store.connect((await openMemory()).engine.run);
    await readSession();
    const pushes: PushMessage[] = [];
    if (userId) listening.push(listenForPushes(userId, (push) => pushes.push(push)));
    const app = await load();
    return {
      userId,
      app,
      pushes,
      offline: (value) => {
        isOffline = value;
      },
      unsteady: (value) => {
        wait = value;
      },
    };
  }

  return {
    http,
    person,
    async close() {
      for (const end of listening) end();
      await http.close();
      close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
