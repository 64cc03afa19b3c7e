// For tests: the editor's screen on somebody's phone, and what a writer does and sees there.
import { expect, onTestFinished, vi } from 'vitest';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import type { startTestServer } from '../core/testing';

const modules = async () => ({
  ...(await import('#app/home/Velaro/FeedFlow/PostEdit')),
  ...(await import('#app/home/Velaro/entry/stores')),
  ...(await import('#app/libraries/DOvuri_Pat/staticLists')),
  ...(await import('#app/libraries/DOvuri_Pat/sync')),
  ...(await import('#app/platform')),
  ...(await import('#app/platform/blocks/testing')),
  ...(await import('#app/platform/screens/messages')),
  ...(await import('#app/sync/Velaro_MSync/settings')),
  ...(await import('#app/sync/Velaro_MSync/stores')),
  ...(await import('#app/users/UserManagement_CS/tables')),
});

const all = <E extends HTMLElement>(selector: string) =>
  [...document.querySelectorAll<E>(selector)].filter((one) => !one.closest('[hidden]'));
export const texts = (selector: string) => all(selector).map((one) => one.textContent);
export const until = (seen: () => unknown, expected: unknown) =>
  vi.waitFor(() => expect(seen()).toEqual(expected));
export const isVeiled = () => all('.veil').length > 0;

/** Waits for the control and taps it. The veil stops only fingers, not a keyboard, and so not this either. */
export async function tap(name: string) {
  const control = await vi.waitFor(() => {
    const nameOf = (one: HTMLElement) => one.getAttribute('aria-label') ?? one.textContent;
    const found = all('button, label, [role=button]').find((one) => nameOf(one).includes(name));
    if (!found) throw new Error(`there is no "${name}"`);
    return found.querySelector<HTMLElement>('input, button') ?? found;
  });
  control.click();
  await new Promise((resolve) => setTimeout(resolve));
}

export async function type(id: string, value: string) {
  await until(() => all(`#${id}`).length, 1);
  const field = Object.assign(all(`#${id}`)[0], { value });
  for (const name of ['input', 'change']) field.dispatchEvent(new Event(name));
}

/** Opens a choice, taps these rows and saves it. */
export async function choose(choice: string, ...rows: string[]) {
  await tap(choice);
  await until(isVeiled, false);
  for (const row of rows) await tap(row);
  await saveChoice();
}
export async function saveChoice() {
  await tap('Opslaan');
  await until(() => all('#TextArea_Title').length, 1);
}

/** All that stands in the form. */
export const form = () => ({
  fields: all<HTMLTextAreaElement>('textarea').map(({ value }) => value),
  pictures: all('.post-edit-thumbnail').length,
  files: texts('.post-document-name'),
  choices: texts('.row-content'),
});

export async function writersPhone(server: ReturnType<typeof startTestServer>, userId: number) {
  const { app, unsteady } = await server.person(userId, modules);
  await app.SyncWrapper_UserStore();
  await app.Client_SetStoreVariables();
  await app.Sync_LocalGeneralSettings(app.nullDateTime);
  await app.SyncLocalStaticEntities(app.ActionSheetCaller.rows);

  const calls: string[] = [];
  const times = (call: string) => calls.filter((one) => one === call).length;
  const hindrances = new Map<string, () => Promise<boolean>>();
  unsteady(async (path, what) => {
    const action = path.replace(/.*(\/DataAction|\/Action|\/)/, '');
    calls.push(`${action} ${what}`);
    return hindrances.get(`${action} ${what}`)?.() ?? true;
  });
  /** Answers how to end it. */
  function hinder(action: string, what: string, hindrance: () => Promise<boolean>) {
    hindrances.set(`${action} ${what}`, hindrance);
    return () => void hindrances.delete(`${action} ${what}`);
  }
  const timeOut = () => Promise.reject(new app.CommunicationFailure('time-out'));
  return {
    message: app.messageShown,
    timesAsked: (action: string) => times(`${action} request`),
    timesAnswered: (action: string) => times(`${action} answer`),
    /** Its requests do not arrive. */
    cut: (action: string) => hinder(action, 'request', async () => false),
    /** The server does it, and the line drops its first answer. */
    dropAnswer(action: string) {
      const mend = hinder(action, 'answer', async () => {
        mend();
        return false;
      });
    },
    /** The server does it, but the phone has stopped waiting. */
    timeOut: (action: string) => hinder(action, 'answer', timeOut),
    /** Its requests wait until the test says whether they arrive, or the phone stops waiting. */
    hold(action: string) {
      let release = (_arrives: boolean) => {};
      const held = new Promise<boolean>((resolve) => (release = resolve));
      const end = hinder(action, 'request', async () => (await held) || timeOut());
      return (arrives: boolean) => {
        end();
        release(arrives);
      };
    },
    /** The phone's own store is busy: it tells where the user works only when the test says so. */
    holdStores() {
      let release = () => {};
      const held = new Promise<void>((resolve) => (release = resolve));
      const { rows, firstOrEmpty } = app.LocalUserStore;
      const [all, one] = [vi.spyOn(app.LocalUserStore, 'rows'), vi.spyOn(app.LocalUserStore, 'firstOrEmpty')];
      all.mockImplementation((ask) => held.then(() => rows(ask)));
      one.mockImplementation((ask) => held.then(() => firstOrEmpty(ask)));
      return release;
    },
    open(inputs: object = {}) {
      const screen = app.showBlock(app.PostEdit, {
        inputs: { FeedViewTypeId: FeedViewType.storeFeed, ...inputs },
      });
      onTestFinished(screen.end);
      return screen;
    },
  };
}
