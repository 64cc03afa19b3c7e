/*
 * Measures how long the server keeps one person waiting while it hands a large document to four
 * others. A server of its own is filled with the document, and five phones sign in and open the
 * tab that lists it. In each of three runs four of them download it together while the fifth
 * repeats a small call; the slowest answer of each run is kept, and the median of those is the
 * figure.
 */
import { randomBytes } from 'node:crypto';
import { stat } from 'node:fs/promises';
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { GetFiles } from '#app/documents/DocumentSharing_MCW/serverActions';
import { pdfOf } from '#server/documents/demoPdf';
import { shareDocument } from '#server/documents/sharing';
import { demoUsers } from '#server/users/demo';
import { ask, comeIn } from '../e2e/people';
import { openTab } from '../e2e/screen';
import { measure } from './harness';
import { median } from './inSight';
import { withOwnServer } from './ownServer';

const title = 'Catalogus';
const size = 20_000_000;

/**
 * The PDF and the random bytes together are longer than size, and concat cuts them to exactly that
 * length, which openCatalogue checks on arrival.
 */
const shareCatalogue = () =>
  shareDocument(demoUsers.lotte, `${title}.pdf`, Buffer.concat([pdfOf(title, []), randomBytes(size)], size));

async function openCatalogue(page: Page) {
  // Waiting for the download starts before the click, so a quick one is not missed.
  const [file] = await Promise.all([page.waitForEvent('download'), page.getByText(title).click()]);
  if ((await stat(await file.path())).size !== size) throw new Error('the document did not come whole');
}

/** The longest that a fifth person, who keeps asking, waits for an answer. */
async function longestWait(other: Page, readers: Page[]): Promise<number> {
  // Shared by the two loops: the downloads clear it, and the asking stops after the answer it is
  // then waiting for.
  let isOpening = true;
  let longest = 0;
  async function keepAsking() {
    while (isOpening) {
      const since = performance.now();
      const { Files } = await ask(other, GetFiles, {});
      longest = Math.max(longest, performance.now() - since);
      if (Files.length === 0) throw new Error('the call was refused');
      await setTimeout(50);
    }
  }
  // Cleared in finally, because a failed download would otherwise leave keepAsking running without
  // end.
  const opening = Promise.all(readers.map(openCatalogue)).finally(() => {
    isOpening = false;
  });
  await Promise.all([opening, keepAsking()]);
  return longest;
}

measure('the slowest answer while four people open a document of 20 MB', '100 ms', ({ phone }) =>
  withOwnServer(shareCatalogue, async (address) => {
    const pages: Page[] = [];
    for (const name of ['Sanne', 'Jamila', 'Daan', 'Peter', 'Emre']) {
      const page = await phone();
      await page.goto(address);
      await comeIn(page, name);
      await openTab(page, 'Documenten');
      await page.getByText(title).waitFor();
      pages.push(page);
    }
    // Sanne, the first to come in, does the asking; the other four open the document.
    const [other, ...readers] = pages;
    const waits: number[] = [];
    for (let run = 0; run < 3; run++) {
      await other.waitForTimeout(2000);
      waits.push(await longestWait(other, readers));
    }
    return median(waits);
  }),
);
