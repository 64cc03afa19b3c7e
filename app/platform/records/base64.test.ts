/*
 * Sends random bytes to text and back, once with Node's Buffer and once without it, and expects
 * Node's own base64 each time.
 */
import { randomBytes } from 'node:crypto';
import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['the server', Buffer],
  ['an old web view', undefined],
])('on %s bytes come back as they went, and other text is refused', async (_, buffer) => {
  const bytes = new Uint8Array(randomBytes(100_001)).subarray(3);
  const text = Buffer.from(bytes).toString('base64');
  // The module takes Buffer from globalThis as it loads, so each case needs a fresh import while
  // the stub stands.
  vi.resetModules();
  vi.stubGlobal('Buffer', buffer);
  const { fromBase64, toBase64 } = await import('./base64');
  vi.unstubAllGlobals();
  expect(toBase64(bytes)).toBe(text);
  expect(Buffer.compare(fromBase64(text), bytes)).toBe(0);
  expect(() => fromBase64('geen base64!?')).toThrow();
});
