/*
 * Both tests get an indexedDB that fails at every open; they differ in whether that failure must
 * come through or a store in memory takes over.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as safe from './browserSafe';
import { openEncrypted } from './engine';
import { storeKey } from './key';

const error = new DOMException('Internal error opening backing store', 'UnknownError');
beforeEach(() => {
  const opening = { error, onerror() {} };
  vi.stubGlobal('indexedDB', {
    open() {
      // Deferred, because the caller sets its onerror only after open has returned.
      queueMicrotask(() => opening.onerror());
      return opening;
    },
  });
});

test('a browser whose databases do not open has not lost the key of the store: no other is made', () =>
  expect(storeKey(safe)).rejects.toBe(error));

test('a private window that has neither databases nor files gets a store in memory', async () => {
  // This name settles the matter before any kept key is looked up, which would fail here.
  const getDirectory = () => Promise.reject(new DOMException('', 'SecurityError'));
  vi.stubGlobal('navigator', { storage: { getDirectory } });
  const { engine } = await openEncrypted(safe, false);
  expect(engine.run([{ sql: 'select 1 as one' }])[0].rows).toEqual([{ one: 1 }]);
});
