import { deepEqual } from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { road } from './harness';
import { inspect } from './tour/inspect';
import { tours } from './tour/tours';

const screenAt = (stop: string) => stop.split(',')[0];

async function noScreenIsForgotten() {
  const source = await readFile('app/home/Velaro/screens.ts', 'utf8');
  const screens = [...source.matchAll(/(\w+): \(\) =>\s+import\(/g)].map(([, name]) => name);
  const visited = Object.values(tours).flatMap(Object.keys).map(screenAt);
  deepEqual(
    screens.filter((screen) => !visited.includes(screen)),
    [],
  );
  // or the list above is no longer read as it is written
  deepEqual(
    visited.filter((screen) => !screens.includes(screen)),
    [],
  );
}

// in two halves, which can be walked side by side
const all = Object.entries(tours);
for (const half of [all.slice(0, 3), all.slice(3)]) {
  const names = half.map(([name]) => name).join(', ');
  road(
    `Every screen can be read and used with a screen reader (${names})`,
    async ({ phone, step, expectError }) => {
      expectError(/missing\.jpg/); // the gallery shows a picture that is gone
      expectError(/^coming in: .* 401 /); // its people sign out while the app still brings their data
      await step('the tours stop at every screen of the app', noScreenIsForgotten);
      for (const [name, stops] of half) {
        const page = await phone(name);
        await page.emulateMedia({ reducedMotion: 'reduce' });
        for (const [stop, reach] of Object.entries(stops)) {
          await step(stop, async () => {
            await reach(page);
            await page.waitForURL(({ pathname }) => pathname === `/Velaro/${screenAt(stop)}`);
            const findings = await inspect(page);
            if (findings.length) throw new Error(findings.join('\n\n'));
          });
        }
        await page.goto('about:blank');
      }
    },
  );
}
