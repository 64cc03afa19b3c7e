// @vitest-environment happy-dom
import { expect, onTestFinished, test } from 'vitest';
import { nextTick } from 'vue';
import { PostContentRec } from '#app/feed/Feed_MCS/shownRecords';
import { showBlock } from '#app/platform/blocks/testing';
import { PostMedia } from './PostMedia';

test("the video site's player waits for the network, and stays through a break only for who is watching", async () => {
  const Content = PostContentRec({ YoutubeEmbedUrl: 'nowhere' });
  const { given, find, end } = showBlock(PostMedia, { inputs: { Content, IsOnline: false } });
  onTestFinished(end);
  // The tick is needed because Vue redraws after the change and not during it; without it find
  // would still see the former drawing.
  const after = async (IsOnline: boolean) => {
    given.IsOnline = IsOnline;
    await nextTick();
    return find('iframe');
  };
  expect(find('.post-video-away')).not.toBeNull();
  (await after(true))!.dispatchEvent(new Event('load')); // the browser's own error page says that too
  expect(await after(false)).toBeNull();
  const player = (await after(true))!;
  // Focus inside the page is how PostMedia recognises a player in use; the load event above had to
  // leave it unrecognised.
  player.focus();
  expect(await after(false)).toBe(player);
  player.blur(); // a tap on "Vorje" does not stop the video
  // A new object with the same values forces a redraw while IsOnline stays false, so the player
  // must survive although it has lost the focus.
  given.Content = PostContentRec({ ...Content });
  await nextTick();
  expect(find('iframe')).toBe(player);
});
