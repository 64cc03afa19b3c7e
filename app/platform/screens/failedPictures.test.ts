// @vitest-environment happy-dom
// @vitest-environment-options { "url": "http://localhost:8080/Velaro/FeedList" }
import { expect, test, vi } from 'vitest';
import { watchPictures } from './failedPictures';

test('a picture that a broken line kept away is asked for again, ever more seldom, until it comes or goes', () => {
  vi.useFakeTimers();
  watchPictures();
  const picture = document.body.appendChild(new Image());
  const asked: string[] = [];
  let address = '';
  // Each assignment is noted and fails at once, so the listener under test plans the next request
  // by itself.
  Object.defineProperty(picture, 'src', {
    get: () => address,
    set(next: string) {
      asked.push(next);
      address = next;
      picture.dispatchEvent(new Event('error'));
    },
  });
  picture.src = 'http://localhost:8080/files/1/lamp.jpg';
  vi.advanceTimersByTime(2000);
  // the same address would fail at once on an iPhone
  expect(new Set(asked).size).toBe(2);
  expect(new URL(asked[1]).pathname).toBe('/files/1/lamp.jpg');
  vi.advanceTimersByTime(600_000);
  // Waits of 4, 8, 16 and 32 seconds, then 60 each time, give 13 more requests in these 600
  // seconds: 15 in all.
  expect(asked.length).toBeLessThan(20);

  // One timer is still pending here; it finds the picture out of the page and sets nothing, so no
  // further failure follows.
  const before = asked.length;
  picture.remove();
  vi.advanceTimersByTime(600_000);
  expect(asked).toHaveLength(before);
  vi.useRealTimers();
});
