// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { nextTick, shallowReactive } from 'vue';
import { showBlock } from '../platform/blocks/testing';
import { Button } from './Button';
import { SourceView } from './SourceView';

test('a button takes no second tap while its work runs', async () => {
  // The work stays pending until `done` is called, so the second tap surely falls while the first
  // is still running.
  let done = () => {};
  const onClick = vi.fn(() => new Promise<void>((resolve) => (done = resolve)));
  const button = showBlock(Button, { inputs: { onClick }, slots: { default: () => 'Versturen' } });
  await button.tap();
  await button.tap();
  const isBusy = () => button.find('button')!.getAttribute('aria-busy');
  expect(isBusy()).toBe('true');
  done();
  await vi.waitFor(() => expect(isBusy()).toBe('false'));
  await button.tap();
  // Three taps were given: the first and the third count, the one in between was dropped.
  expect(onClick).toHaveBeenCalledTimes(2);
});

test('a list shows the state of its source, and keeps what it has once fetched', async () => {
  // Reactive at its top level, so that setting `error` or `isFetched` below draws the view again,
  // as a live source would.
  const source = shallowReactive({
    isFetched: false,
    error: undefined as Error | undefined,
    refresh: vi.fn(async () => {}),
  });
  const view = showBlock(SourceView, {
    inputs: { source, emptyTitle: 'Geen gesprekken' },
    slots: { default: () => 'twee rijen' },
  });
  expect(view.find('.skeleton')).not.toBeNull();

  // Nothing has been fetched yet, so an error puts the failed row in the place of the grey rows.
  source.error = new Error('offline');
  await nextTick();
  expect(view.place.textContent).toContain('Laden is niet gelukt');
  await view.tap();
  expect(source.refresh).toHaveBeenCalledTimes(1);

  // The error from above is still set: `isFetched` is looked at first, and only a refusal goes
  // before it.
  source.isFetched = true; // the error of a later refresh changes nothing
  await nextTick();
  expect(view.place.textContent).toBe('twee rijen');
  view.given.isEmpty = true;
  await nextTick();
  expect(view.place.textContent).toBe('Geen gesprekken');
});
