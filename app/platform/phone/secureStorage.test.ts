// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';

const safe = vi.hoisted(() => ({ isBroken: false, secrets: new Map<string, string>() }));
vi.mock('./plugins', () => ({
  SecureStorage: {
    async getItem(name: string) {
      if (safe.isBroken) throw new Error('An OS error occurred');
      return safe.secrets.get(name) ?? null;
    },
    setItem: async (name: string, secret: string) => void safe.secrets.set(name, secret),
    setDefaultKeychainAccess: async () => {},
  },
}));
/** Each start of the app loads its modules anew. */
async function start() {
  vi.resetModules();
  return import('./secureStorage');
}

test('a safe that fails costs one start; what it does not give at the next one either is lost, and made anew', async () => {
  await (await start()).writeSecret('session', 'first');
  safe.isBroken = true;
  const during = await start();
  await expect(during.readSecret('session')).rejects.toThrow();
  await expect(during.readSecret('session')).rejects.toThrow();
  safe.isBroken = false;
  expect(await (await start()).readSecret('session')).toBe('first');

  safe.isBroken = true;
  await expect((await start()).readSecret('session')).rejects.toThrow();
  const next = await start();
  expect(await next.readSecret('session')).toBeUndefined();
  await expect(next.readSecret('sign-in')).rejects.toThrow();
  await next.writeSecret('session', 'second');
  await expect((await start()).readSecret('session')).rejects.toThrow();
});
