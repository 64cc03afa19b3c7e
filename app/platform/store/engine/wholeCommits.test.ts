/*
 * Runs scripted steps against an in-memory file whose methods `writeWholeCommits` has replaced,
 * and compares the sizes and bytes that reach its original `write`. A second test drives the
 * shared `phone.isFull` through a short write and a whole one.
 */
import { expect, test } from 'vitest';
import { phone, type StoreFile, writeWholeCommits } from './wholeCommits';

/**
 * Bytes 4 to 7 decide: `h` has zeros there, so it waits for more; `c` does not, so the page after
 * it ends the commit.
 */
const pieces: Record<string, Uint8Array> = {
  h: new Uint8Array(24).fill(1, 8),
  c: new Uint8Array(24).fill(2),
  p: new Uint8Array(100).fill(3),
};

// "h" a header, "c" the header that ends a commit, "p" a page, "r" a read, "-" a gap in the file
test.each([
  ['hphpcp', [372]],
  ['hpcphpcp', [248, 248]],
  ['cp', [24, 100]],
  ['pp', [100, 100]],
  ['hprhpcp', [124, 248]],
  ['hp-cp', [124, 24, 100]],
  ['hr-c', [24, 24]],
])('the steps %s reach the file whole, as writes of %j', (steps, sizes) => {
  const [wanted, written] = [new Uint8Array(1000), new Uint8Array(1000)];
  const writes: number[] = [];
  const nothing = () => 0;
  const file: StoreFile = {
    ...{ read: nothing, getSize: nothing, truncate: nothing, flush: nothing, close: nothing },
    write(bytes, { at }) {
      written.set(bytes, at);
      writes.push(bytes.length);
      return bytes.length;
    },
  };
  writeWholeCommits(file);
  let at = 0;
  for (const step of steps) {
    if (step === 'r') file.read(new Uint8Array(1), { at: 0 });
    else if (step === '-') at += 10;
    else {
      // A copy, since the `fill(9)` below would otherwise spoil `pieces` for later steps.
      const bytes = pieces[step].slice();
      wanted.set(bytes, at);
      at += file.write(bytes, { at });
      bytes.fill(9); // the engine uses its memory again
    }
  }
  // Nothing flushes at the end, so a piece still waiting would be missing from both.
  expect([writes, written]).toEqual([sizes, wanted]);
});

test('a full phone, which may take a part without a word, is known until it takes something again', () => {
  const room = { left: 100 };
  const nothing = () => 0;
  const file: StoreFile = {
    ...{ read: nothing, getSize: nothing, truncate: nothing, flush: nothing, close: nothing },
    // With 100 left, 4096 bytes are answered with 100, which the wrapper turns into an error.
    write: (bytes) => Math.min(bytes.length, room.left),
  };
  writeWholeCommits(file);
  const write = () => file.write(new Uint8Array(4096), { at: 0 });
  expect(write).toThrow();
  expect(phone.isFull).toBe(true);
  room.left = 5000;
  write();
  expect(phone.isFull).toBe(false);
});
