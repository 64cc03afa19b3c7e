// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { createApp } from 'vue';

test('a condition that does not hold draws nothing, whatever stands beside it', () => {
  const isOpen = [].length > 0;
  const place = document.createElement('div');
  createApp(() => (
    <ul>
      <li>{isOpen && <b>alone</b>}</li>
      <li>
        {isOpen && <b>first</b>}
        {0}
      </li>
    </ul>
  )).mount(place);
  // `jsx` turns the lone `false` of the first item into undefined; in the second, Vue skips
  // `false` among several children but draws the number 0.
  expect(place.querySelector('ul')?.textContent).toBe('0');
});
