// The licence notices of everything that the build puts into the app, in one file beside it.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';
import { root } from './setup.mjs';

export const licencesFile = 'licences.txt';

/**
 * Shared by all instances of the plugin in this process: those for workers only add to it, and the
 * one for the pages writes out the sum. A set, so a package counts once however many of its
 * modules are used.
 */
const packages = new Set<string>();
const packageOf = /^.*node_modules\/(@[^/]+\/)?[^/]+/;

/** The workers are built apart, and before the pages: what they hold stands in the same file. */
export const licences = ({ isWorker = false, alsoHolds = [] as string[] } = {}): Plugin => ({
  name: 'licences',
  apply: 'build',
  generateBundle(_options, bundle) {
    const sources = Object.values(bundle).flatMap((made) =>
      made.type === 'chunk' ? made.moduleIds : made.originalFileNames.map((name) => join(root, 'app', name)),
    );
    for (const source of sources) {
      // A leading null character marks a virtual module and would otherwise stay in the folder's
      // path. The app's own sources match nothing and are passed over.
      const [folder] = packageOf.exec(source.replace('\0', '')) ?? [];
      if (folder) packages.add(folder);
    }
    if (isWorker) return;
    // The full path has the same form as what packageOf finds, so a package that is also bundled
    // is not listed twice.
    for (const name of alsoHolds) packages.add(join(root, 'node_modules', name));
    // Sorted by folder, so the order of the modules in the bundle does not change the file.
    const notices = [...packages].sort().map(noticeIn);
    this.emitFile({ type: 'asset', fileName: licencesFile, source: notices.join(`\n${'-'.repeat(80)}\n\n`) });
  },
});

function noticeIn(folder: string): string {
  const { name, version, license, author } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const file = readdirSync(folder).find((each) => /^(licen[cs]e|copying)/i.test(each));
  // The author in a package.json is either an object with a name or a plain string, which has no
  // name and is then used whole.
  const text = file
    ? readFileSync(join(folder, file), 'utf8')
    : `Copyright (c) ${author.name ?? author}\n\n${texts[license]?.() ?? ''}`;
  return `${name} ${version} (${license})\n\n${compiledIn[name] ?? ''}${text.trim()}\n`;
}

/**
 * Must stand above compiledIn, whose template reads it as soon as the module loads.
 */
const mit = `Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated
documentation files (the "Software"), to deal in the Software without restriction, including without limitation the
rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit
persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the
Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE
WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR
COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR
OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`;

/** For packages that name their licence without giving its text. */
const texts: Record<string, () => string> = {
  // Functions, so that the Apache text is read from disk only when a package lacks its own.
  MIT: () => mit,
  'Apache-2.0': () => readFileSync(join(root, 'node_modules/@capacitor-firebase/messaging/LICENSE'), 'utf8'),
};

/** What no package of its own tells of. */
const compiledIn: Record<string, string> = {
  '@evolu/sqlite-wasm': `Holds SQLite, whose authors disclaim copyright to it, SQLite3 Multiple Ciphers, and code of Emscripten:

Copyright (c) Ulrich Telle
Copyright (c) The Emscripten Authors

${mit}

And for the package itself:

`,
};
