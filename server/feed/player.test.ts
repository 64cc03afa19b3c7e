/*
 * Requests to a test server check the player page and its headers for a valid video id, and a 404
 * for malformed ones. All tests share that server, which closes after the last.
 */
import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '../core/testing';
import './player';

const server = startTestServer();
afterAll(() => server.close());
/**
 * Encoding keeps slashes and question marks inside the id, so ../../a?b=cd arrives as one path
 * segment.
 */
const pageOf = (id: string) => server.http.inject(`/player/${encodeURIComponent(id)}`);

test('an installed app may frame the page of a video, which tells the video site where it is from', async () => {
  const { headers, payload } = await pageOf('ab-_efghijk');
  expect(payload).toContain('src="https://www.youtube-nocookie.com/embed/ab-_efghijk"');
  expect(headers['referrer-policy']).toBe('strict-origin-when-cross-origin');
  expect(headers['content-security-policy']).toMatch(/frame-ancestors .*capacitor:\/\/localhost/);
});

test.each(['', 'abcdefghij', 'abcdefghijkl', 'abcdefghij"', '../../a?b=cd', 'abcdefghijk\n'])(
  'there is no page for the video %j',
  async (id) => expect((await pageOf(id)).statusCode).toBe(404),
);
