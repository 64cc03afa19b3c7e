// @vitest-environment happy-dom
// @vitest-environment-options { "url": "https://localhost/Velaro/FeedList" }
import { beforeEach, expect, test, vi } from 'vitest';

/**
 * Hoisted, because the `vi.mock` factories run before ordinary constants of this module exist. The
 * object outlives `vi.resetModules()`, so a second `start()` finds in `safe` what the first one
 * stored.
 */
const phone = vi.hoisted(() => ({
  origin: '',
  safe: new Map<string, string>(),
  isBusy: false,
  readSecret: async (name: string) => {
    if (phone.isBusy) throw new Error('busy');
    return phone.safe.get(name);
  },
  writeSecret: async (name: string, secret: string) => void phone.safe.set(name, secret),
  deleteSecret: async (name: string) => void phone.safe.delete(name),
}));
vi.mock('./serverOrigin', () => ({ serverOrigin: () => phone.origin }));
vi.mock('../phone/secureStorage', () => phone);

const server = 'https://velaro.vora.test';
const picture = `${server}/files/1/lamp.jpg`;
/**
 * A missing header gives null, as in a browser: `keepAccess` then leaves that value as it was,
 * while an empty secret ends the session.
 */
const answer = (headers: Record<string, string>) =>
  ({ getResponseHeader: (name: string) => headers[name] ?? null }) as XMLHttpRequest;
/** Each start of the app loads its modules anew. */
async function start() {
  vi.resetModules();
  return import('./access');
}
beforeEach(() => {
  Object.assign(phone, { origin: server, isBusy: false });
  phone.safe.clear();
});

test('an installed app keeps its session in the safe, and hands it to no other site', async () => {
  const first = await start();
  const asked = await first.accessHeaders(picture);
  expect(asked).toEqual({});
  // Asked without a secret, which matches the empty one held, so s1 is taken; without a pass the
  // address stays as it is.
  first.keepAccess(answer({ 'x-velaro-session': 's1' }), asked);
  expect(first.withPass(picture)).toBe(picture);
  first.keepAccess(answer({ 'x-velaro-pass': 'p1' }), { 'x-velaro-session': 's1' });
  expect(first.withPass(picture)).toBe(`${server}/pass/p1/files/1/lamp.jpg`);
  // `keepAccess` does not wait for the safe, so the test must do so before it starts anew.
  await vi.waitFor(() => expect(phone.safe.get('session')).toContain('p1'));

  const next = await start();
  await next.readAccess(); // also without a network
  expect(next.withPass(picture)).toBe(`${server}/pass/p1/files/1/lamp.jpg`);
  expect(await next.accessHeaders(picture)).toEqual({ 'x-velaro-session': 's1' });
  // The second address begins with the server's origin too; only the slash that `isOfServer` wants
  // after it tells them apart.
  for (const elsewhere of ['https://videos.test/1', `${server}.evil.test/files/1`]) {
    expect(await next.accessHeaders(elsewhere)).toEqual({});
    expect(next.withPass(elsewhere)).toBe(elsewhere);
  }
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
  // The empty secret outweighs the pass sent along: both are cleared, and the safe is emptied.
  const left = answer({ 'x-velaro-session': '', 'x-velaro-pass': 'p1' });
  next.keepAccess(left, { 'x-velaro-session': 's1' });
  expect(fetched).toHaveBeenCalledOnce(); // empties the cache
  expect(next.withPass(picture)).toBe(picture);
  await vi.waitFor(() => expect(phone.safe.size).toBe(0));
});

test('a late answer to an earlier session changes nothing', async () => {
  const access = await start();
  access.keepAccess(answer({ 'x-velaro-session': 's2', 'x-velaro-pass': 'p2' }), {});
  // Both answers were asked for with s1 while s2 is held, so neither the logout nor the old pass
  // gets through.
  access.keepAccess(answer({ 'x-velaro-session': '' }), { 'x-velaro-session': 's1' });
  access.keepAccess(answer({ 'x-velaro-pass': 'p1' }), { 'x-velaro-session': 's1' });
  expect(access.withPass(picture)).toContain('/pass/p2/');
});

test('while the safe is busy calls fail as without a line, and go on afterwards', async () => {
  phone.safe.set('session', '{"secret":"s1","pass":""}');
  phone.isBusy = true;
  const { accessHeaders } = await start();
  await expect(accessHeaders(picture)).rejects.toMatchObject({ name: 'CommunicationFailure' });
  phone.isBusy = false;
  // `readAccess` has let go of its failed read, so this call asks the safe again instead of
  // getting the same rejection.
  expect(await accessHeaders(picture)).toEqual({ 'x-velaro-session': 's1' });
});

test('a page of the server itself leaves all this to its cookie', async () => {
  phone.origin = location.origin;
  const { accessHeaders, keepAccess, withPass } = await start();
  keepAccess(answer({ 'x-velaro-session': 's1', 'x-velaro-pass': 'p1' }), {});
  const own = `${location.origin}/files/1`;
  expect([await accessHeaders(own), withPass(own), phone.safe.size]).toEqual([{}, own, 0]);
});
