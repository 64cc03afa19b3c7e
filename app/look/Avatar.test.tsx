// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { nextTick, ref } from 'vue';
import { showBlock } from '../platform/blocks/testing';
import { Avatar } from './Avatar';

/**
 * The mock looks up `of` at each call, so a test can replace it after the import.
 */
const pass = vi.hoisted(() => ({ of: (address: string) => address }));
vi.mock('../platform/calls/access', () => ({ withPass: (address: string) => pass.of(address) }));

test('a photo that cannot be shown gives way to initials, until it comes or its address has a new pass', async () => {
  const day = ref(1);
  // Reading `day` while rendering makes the avatar draw again when the pass changes.
  pass.of = (address) => `${address}?${day.value}`;
  const { find } = showBlock(Avatar, { inputs: { Name: 'Sanne Vermeer (inactief)', URL: '/photos/1' } });
  const photo = () => find<HTMLImageElement>('img')!;
  const after = async (event: string) => {
    photo().dispatchEvent(new Event(event));
    await nextTick();
    return [photo().className, find('.avatar')!.textContent];
  };
  // "(inactief)" starts with a bracket and gives no initial.
  expect(await after('error')).toEqual(['hidden', 'SV']);
  expect(await after('load')).toEqual(['', '']); // asked for again
  await after('error');
  day.value = 2;
  await nextTick();
  // The failure was noted for the address ending in `?1`, so the one ending in `?2` gets a new
  // chance.
  expect([photo().getAttribute('src'), photo().className]).toEqual(['/photos/1?2', '']);
});
