import { expect, test, vi } from 'vitest';
import * as safe from './browserSafe';
import { storeKey } from './key';

test('a browser whose databases do not open has not lost the key of the store: no other is made', async () => {
  const error = new DOMException('Internal error opening backing store', 'UnknownError');
  const opening = { error, onerror() {} };
  vi.stubGlobal('indexedDB', {
    open() {
      queueMicrotask(() => opening.onerror());
      return opening;
    },
  });
  await expect(storeKey(safe)).rejects.toBe(error);
});
