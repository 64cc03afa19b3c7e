/*
 * Follows one video from the file chooser to playback in full screen, all on Sanne's phone. The
 * steps share that page: the second plays what the first picked, and the third needs the video
 * still in full screen.
 */
import { equal } from 'node:assert/strict';
import { road } from './harness';
import { signIn } from './people';

road(
  'Sanne sends a video, and it plays once it is encoded',
  async ({ phone, step, expectError, address }) => {
    const sanne = await phone('Sanne');
    expectError(/404 \(Not Found\)/); // how the media service says "not yet"
    await step('she picks a video', async () => {
      await signIn(sanne, 'Sanne');
      await sanne.getByRole('button', { name: 'Utrecht Centrum' }).click();
      // Matches any address that does not end in SelectStore, so it waits until the choice of
      // store has been left.
      await sanne.waitForURL(/(?<!SelectStore)$/);
      await sanne.goto(`${address}/Velaro/Gallery`);
      await sanne.getByRole('button', { name: 'Video kiezen' }).click();
      // The wait starts before the click that opens the chooser; started after it, the event could
      // be missed.
      const chooser = sanne.waitForEvent('filechooser');
      await sanne.getByRole('dialog').getByRole('button', { name: 'Video kiezen' }).click();
      await (await chooser).setFiles('server/demo/art/room.mp4');
    });
    await step('it plays in full screen when she starts it', async () => {
      // by key: the lists above it may still grow, and a finger would land beside it
      await sanne.getByRole('button', { name: 'Video afspelen' }).press('Enter');
      await sanne.waitForFunction(() => {
        const video = document.fullscreenElement as HTMLVideoElement | null;
        return video && video.currentTime > 0.5;
      });
    });
    await step('a short break of the network leaves it there', async () => {
      await sanne.context().setOffline(true);
      // The page must have noticed the break before the network returns, or nothing would have
      // been tested.
      await sanne.waitForFunction(() => !navigator.onLine);
      await sanne.context().setOffline(false);
      equal(await sanne.evaluate(() => document.fullscreenElement?.localName), 'video');
    });
  },
);
