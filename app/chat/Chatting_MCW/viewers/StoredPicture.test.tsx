// @vitest-environment happy-dom
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { CommunicationFailure, ServerFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import type { SyncListener } from '#app/platform/calls/sync';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { StoredPicture } from './StoredPicture';

/**
 * Vitest lifts vi.mock above the imports, so whatever the factories use has to be made in
 * vi.hoisted; a plain constant would not exist yet.
 */
const { fetchFile, synced } = vi.hoisted(() => ({ fetchFile: vi.fn(), synced: [] as SyncListener[] }));
vi.mock('#app/platform/calls/fetchFile', () => ({ fetchFile }));
vi.mock('#app/platform/calls/sync', () => ({
  // Collects the listeners, so that a test decides when a sync ends.
  onSync: (listener: SyncListener) => void synced.push(listener),
}));
const syncEnds = () => {
  for (const listener of synced) listener.complete?.('');
};

beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  const outputs = { ImageURL: '/whole', ImageURLLQ: '/small' };
  useTransport(async () => ({ status: 200, text: JSON.stringify({ outputs }) }));
});

test.each([
  ['a tap', 'on a dead line', new CommunicationFailure('no connection'), '.icon'],
  ['a tap', 'by a fault of the server', new ServerFailure('fault', '500'), '.icon'],
  ['a sync', 'on a dead line', new CommunicationFailure('no connection'), ''],
])('%s brings a picture that was lost %s', async (_by, _how, failure, tapped) => {
  // The first fetch fails and later ones succeed, so the number of calls tells how often the block
  // has tried.
  fetchFile
    .mockReset()
    .mockRejectedValueOnce(failure)
    .mockResolvedValue(new Blob(['picture']));
  // The store outlives a row, and a picture is kept under its FileURL: with one address for all, a
  // later row would find the earlier picture and fetch nothing.
  const view = showBlock(StoredPicture, { inputs: { FileURL: `/${_by}${_how}` } });
  onTestFinished(view.end);
  await vi.waitFor(() => expect(view.find('.icon')).not.toBeNull());
  expect(fetchFile).toHaveBeenCalledTimes(1);
  if (tapped) await view.tap(tapped);
  else syncEnds();
  await vi.waitFor(() => expect(view.find('img')).not.toBeNull());
  // Once the picture is drawn, neither a sync nor a tap may fetch again: the count stays at 2, the
  // failed fetch and the good one.
  syncEnds();
  await view.tap('img');
  expect(fetchFile).toHaveBeenCalledTimes(2);
});

test('a sync that ends while a fetch is failing counts too', async () => {
  let fail = (_error: Error) => {};
  const dying = new Promise<never>((_, reject) => {
    fail = reject;
  });
  fetchFile
    .mockReset()
    .mockReturnValueOnce(dying)
    .mockResolvedValue(new Blob(['picture']));
  const view = showBlock(StoredPicture, { inputs: { FileURL: '/during' } });
  onTestFinished(view.end);
  await vi.waitFor(() => expect(fetchFile).toHaveBeenCalledTimes(1));
  // The sync ends while the fetch still runs, so there is no failure to retry yet. The block has
  // to notice afterwards that its fetch began before this sync.
  syncEnds();
  fail(new CommunicationFailure('time-out'));
  await vi.waitFor(() => expect(view.find('img')).not.toBeNull());
});
