// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { nextTick, ref } from 'vue';
import { showBlock } from '../platform/blocks/testing';
import { Avatar } from './Avatar';

const pass = vi.hoisted(() => ({ of: (address: string) => address }));
vi.mock('../platform/calls/access', () => ({ withPass: (address: string) => pass.of(address) }));

test('a photo that cannot be shown gives way to initials, until the pass in its address is renewed', async () => {
  const day = ref(1);
  pass.of = (address) => `${address}?${day.value}`;
  const { find } = showBlock(Avatar, { inputs: { Name: 'Sanne Vermeer (inactief)', URL: '/photos/1' } });
  const photo = () => find('img')?.getAttribute('src');
  expect(photo()).toBe('/photos/1?1');
  find('img')!.dispatchEvent(new Event('error'));
  await nextTick();
  expect([photo(), find('.avatar')!.textContent]).toEqual([undefined, 'SV']);
  day.value = 2;
  await nextTick();
  expect(photo()).toBe('/photos/1?2');
});
