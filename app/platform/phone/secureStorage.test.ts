// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';

/**
 * Hoisted, so secrets outlast a start of the app; `isBroken` stops reads only, `takesNothing`
 * writes only.
 */
const safe = vi.hoisted(() => ({ isBroken: false, takesNothing: false, secrets: new Map<string, string>() }));
vi.mock('./plugins', () => ({
  SecureStorage: {
    async getItem(name: string) {
      if (safe.isBroken) throw new Error('An OS error occurred');
      return safe.secrets.get(name) ?? null;
    },
    async setItem(name: string, secret: string) {
      if (safe.takesNothing) throw new Error('An OS error occurred');
      safe.secrets.set(name, secret);
    },
    setDefaultKeychainAccess: async () => {},
  },
}));
/** Each start of the app loads its modules anew. */
async function start() {
  vi.resetModules();
  return import('./secureStorage');
}

test('a safe that fails costs starts of the app; what it has not given for minutes is lost, and made anew', async () => {
  // Timers stay real, because the safe's second try waits 300 ms and would never come on a fake
  // clock that nobody advances.
  vi.useFakeTimers({ toFake: ['Date'] });
  const later = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);
  const page = vi.spyOn(document, 'visibilityState', 'get');
  const read = async (name = 'session') => (await start()).readSecret(name);
  const fails = () => expect(read()).rejects.toThrow('Wacht vijf minuten');
  await (await start()).writeSecret('session', 'first');
  safe.isBroken = true;
  await fails();
  await fails(); // "Opnieuw proberen"
  safe.isBroken = false;
  expect(await read()).toBe('first');

  safe.isBroken = true;
  page.mockReturnValue('hidden'); // pushes start the app on a phone that is still locked
  // A failure on a hidden page is thrown but not noted, so this hour brings no secret nearer to
  // being given up.
  for (const minutes of [0, 60]) {
    later(minutes);
    await fails();
  }
  page.mockReturnValue('visible');
  await fails();
  // The failure noted just before is now older than the 60 minutes it is remembered, so the count
  // begins again.
  later(120); // two bad moments on one day
  const during = await start();
  await expect(during.readSecret('session')).rejects.toThrow();
  // Six minutes exceed the patience of five, but `during` fixed its list of lost names when it
  // loaded and goes on throwing; only a new start gives up.
  later(6);
  await expect(during.readSecret('session')).rejects.toThrow();
  const next = await start();
  expect(await next.readSecret('session')).toBeUndefined();
  await expect(next.readSecret('sign-in')).rejects.toThrow();
  // Clears the noted failure, so the next failing read throws instead of answering undefined.
  await next.writeSecret('session', 'second');
  await fails();
});

test('a safe that does not take the store’s key costs starts too, but keeps nobody out for good', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible');
  Object.assign(safe, { isBroken: false, takesNothing: true });
  const openStore = async () => {
    vi.resetModules();
    return (await import('../store/phoneKey')).phoneKey();
  };
  await expect(openStore()).rejects.toThrow('Wacht vijf minuten');
  await expect(openStore()).rejects.toThrow();
  // Finding no secret does not clear a noted failure, so its age still counts from the first
  // refusal and has now passed five minutes.
  vi.setSystemTime(Date.now() + 6 * 60_000);
  expect(await openStore()).toMatch(/^[0-9a-f]{64}$/);
});
