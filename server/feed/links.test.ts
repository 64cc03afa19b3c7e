/*
 * Tables of sample texts and addresses pin down what counts as a web address, where a link in a
 * sentence ends and which links lead to a video player. A last test guards the running time of the
 * link search.
 */
import { expect, test } from 'vitest';
import { linkIn, webAddress, youtubePlayer } from './links';

test.each([
  ['vora.test/folder', 'https://vora.test/folder'],
  [' http://vora.test ', 'http://vora.test'],
  ['HTTPS://vora.test', 'HTTPS://vora.test'],
  ['//vora.test', 'https://vora.test'],
  ['vora.test:8080/a', 'https://vora.test:8080/a'],
  ['javascript:alert(1)', ''],
  ['java\nscript:alert(1)', ''],
  ['intent://scan', ''],
  ['mailto:iemand@vora.test', ''],
  ['', ''],
])('%j opens as %j', (address, opened) => {
  expect(webAddress(address)).toBe(opened);
});

test.each([
  ['Zie www.vora.test/folder.', 'www.vora.test/folder', ''],
  ['(https://youtu.be/abcdefghijk)', 'https://youtu.be/abcdefghijk', 'abcdefghijk'],
  ['Kijk: https://vora.test/Lamp_(staand).', 'https://vora.test/Lamp_(staand)', ''],
  ['(zie https://vora.test/Lamp_(staand)/(wit))', 'https://vora.test/Lamp_(staand)/(wit)', ''],
  [
    'https://www.youtube.com/watch?v=abcdefghijk&t=3',
    'https://www.youtube.com/watch?v=abcdefghijk&t=3',
    'abcdefghijk',
  ],
  [
    'https://youtube.com.kwaad.test/watch?v=abcdefghijk',
    'https://youtube.com.kwaad.test/watch?v=abcdefghijk',
    '',
  ],
  ['Geen adres: 10.30 uur', '', ''],
])('the link in %j', (text, link, video) => {
  expect(linkIn(text)).toBe(link);
  // An empty video makes the expected value "" instead of a player address.
  expect(youtubePlayer(link)).toBe(video && `https://www.youtube-nocookie.com/embed/${video}`);
});

test('a text cannot keep the server busy', () => {
  const since = performance.now();
  linkIn(`www.${'.'.repeat(100_000)}a`);
  expect(performance.now() - since).toBeLessThan(1000);
});
