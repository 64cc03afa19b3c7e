// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { nextTick, ref } from 'vue';
import { showBlock } from '#app/platform/blocks/testing';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { AzureMediaPlayer } from './AzureMediaPlayer';
import { GetStreamingUrlForAsset } from './streaming';
import { UploadedVideo } from './UploadedVideo';

/**
 * Vitest lifts `vi.mock` above the imports, so what its factories use has to be hoisted too. This
 * one player serves every test.
 */
const player = vi.hoisted(() => ({ src: vi.fn(), on: vi.fn(), enterFullscreen: vi.fn(), dispose: vi.fn() }));
const createPlayer = vi.hoisted(() => vi.fn());
vi.mock('./player', () => ({ createPlayer }));
vi.mock('./streaming', () => ({ GetStreamingUrlForAsset: vi.fn() }));
/**
 * An object, so that a test can swap `of` after the mock has been set up; by default an address
 * stays as it is.
 */
const pass = vi.hoisted(() => ({ of: (address: string) => address }));
vi.mock('#app/platform/calls/access', () => ({ withPass: (address: string) => pass.of(address) }));
// The call counts start afresh, because the tests share the player and check how often it was
// called. A message left by an earlier test is closed as well.
beforeEach(() => {
  vi.clearAllMocks();
  createPlayer.mockReturnValue(player);
  closeMessage();
});
/**
 * Long enough for the mocked answer, the import of the player and the redraw to have run.
 */
const soon = () => new Promise((resolve) => setTimeout(resolve, 20));

const found = {
  StreamingUrls: [],
  StillUrl: '',
  Result: true,
  ErrorMessage: '',
  Is404NotFound: false,
  Reason: '',
};
/**
 * Gives each protocol its index as address: `streams('Dash', 'Hls', 'Hls')` has "/0", "/1" and
 * "/2", so the expected "/1" proves that the first match wins.
 */
const streams = (...protocols: string[]) => ({
  ...found,
  StreamingUrls: protocols.map((Protocol, i) => ({ Protocol, Url: `/${i}` })),
});
const failed = (ErrorMessage: string, Is404NotFound = false) => ({
  ...found,
  ...{ ErrorMessage, Is404NotFound, Result: false },
});

test.each([
  ['the first HLS stream', streams('Dash', 'Hls', 'Hls'), '/1'],
  ['no other protocol, nor another spelling', streams('Dash', 'HLS'), ''],
  ['nothing after a failure, whose English stays in the log', failed('Status code: 500'), ''],
])('a player gets %s', async (_case, answer, src) => {
  vi.mocked(GetStreamingUrlForAsset).mockResolvedValue(answer);
  const block = showBlock(AzureMediaPlayer, { inputs: { AssetName: 'a' } });
  await soon();
  // A player is made even when no stream was found; it then gets an empty address while the text
  // stands in place of the video.
  expect(player.src).toHaveBeenCalledWith([{ src, type: 'application/vnd.apple.mpegurl' }]);
  expect(messageShown()).toBe('');
  expect(block.place.textContent?.includes('Video is niet te laden')).toBe(!src);
  block.end();
  expect(player.dispose).toHaveBeenCalledOnce();
});

// The mocked pass reads a ref, so a new day changes the address that the block watches. Before the
// start "/0?1" becomes "/0?2"; after it the third day must leave the source alone.
test('a video that waits to be started follows when the pass in its address is renewed', async () => {
  const day = ref(1);
  pass.of = (address) => `${address}?${day.value}`;
  vi.mocked(GetStreamingUrlForAsset).mockResolvedValue(streams('Hls'));
  const block = showBlock(AzureMediaPlayer, { inputs: { AssetName: 'a' } });
  await vi.waitFor(() => expect(player.src.mock.lastCall![0][0].src).toBe('/0?1'));
  day.value = 2;
  await nextTick();
  expect(player.src.mock.lastCall![0][0].src).toBe('/0?2');
  // Runs the handler that the block registered for "play", as the real player would at the start.
  player.on.mock.calls.find(([event]) => event === 'play')![1]();
  day.value = 3;
  await nextTick();
  expect(player.src.mock.lastCall![0][0].src).toBe('/0?2');
  block.end();
  // `clearAllMocks` does not touch this plain function, so the test puts it back itself.
  pass.of = (address) => address;
});

// Holds back the player's module while the answer is already there: the still must not appear
// before a tap on it can do something.
test('a video can be started once its player has come', async () => {
  let come = () => {};
  const coming = new Promise<void>((resolve) => (come = resolve));
  vi.doMock('./player', () => coming.then(() => ({ createPlayer })));
  vi.mocked(GetStreamingUrlForAsset).mockResolvedValue(streams('Hls'));
  const block = showBlock(AzureMediaPlayer, { inputs: { AssetName: 'a' } });
  await soon();
  expect(block.find('.still')).toBeNull();
  come();
  await vi.waitFor(() => expect(block.find('.still')).not.toBeNull());
  block.end();
});

test('without a connection no message shows', async () => {
  vi.mocked(GetStreamingUrlForAsset).mockRejectedValue(new Error('offline'));
  const block = showBlock(AzureMediaPlayer);
  await soon();
  // The text begins with "videocam_off" because an icon is drawn as its name.
  expect([messageShown(), block.place.textContent]).toEqual(['', 'videocam_offVideo is niet te laden']);
  block.end();
});

// The answer carries both an error message and a Reason; the Reason is what the user reads.
test('a refusal stands in the place of the video, and no message shows', async () => {
  const Reason = 'Deze video is niet af te spelen.';
  vi.mocked(GetStreamingUrlForAsset).mockResolvedValue({ ...failed('Status code: 403'), Reason });
  const block = showBlock(AzureMediaPlayer);
  await vi.waitFor(() => expect(block.place.textContent).toContain(Reason));
  expect(messageShown()).toBe('');
  block.end();
});

test('a video that is being processed has no player', async () => {
  vi.mocked(GetStreamingUrlForAsset).mockResolvedValue(failed('Status code: 404', true));
  const block = showBlock(AzureMediaPlayer);
  await soon();
  expect([messageShown(), block.find('video')]).toEqual(['', null]);
  expect(block.place.textContent).toContain('Video wordt verwerkt');
  block.end();
  // With no player made there is nothing to dispose of when the block ends.
  expect([createPlayer.mock.calls, player.dispose.mock.calls]).toEqual([[], []]);
});

// The block ends while the answer is still 20 ms away. The first wait lets it come, the second
// gives the rest of the work time to go wrong.
test('a block that goes while it looks makes no player', async () => {
  vi.mocked(GetStreamingUrlForAsset).mockImplementation(async () => {
    await soon();
    return streams('Hls');
  });
  showBlock(AzureMediaPlayer).end();
  await soon();
  await soon();
  expect(createPlayer).not.toHaveBeenCalled();
});

/**
 * Waits after each event, so that the block can respond to the loss before the line returns.
 */
async function breakLine() {
  for (const event of ['offline', 'online']) {
    dispatchEvent(new Event(event));
    await soon();
  }
}
test.each([
  ['a tap', (block: ReturnType<typeof showBlock>) => block.tap('.loader')],
  ['the network', breakLine],
])(
  '%s brings a video that a dead line kept away; once there it stays through a break',
  async (_by, happens) => {
    // Only the first look fails. The second, made by a new player block, finds the stream.
    vi.mocked(GetStreamingUrlForAsset)
      .mockRejectedValueOnce(new Error('time-out'))
      .mockResolvedValue(streams('Hls'));
    const block = showBlock(UploadedVideo, { inputs: { AssetName: 'a' } });
    await vi.waitFor(() => expect(block.place.textContent).toContain('Video is niet te laden'));
    await happens(block);
    await vi.waitFor(() => expect(block.find('.still')).not.toBeNull());
    const video = block.find('video');
    await breakLine();
    // The one disposal belongs to the block that failed. The same video element after another
    // break shows that a working block is not built again.
    expect([block.find('video'), player.dispose.mock.calls.length]).toEqual([video, 1]);
    block.end();
  },
);
