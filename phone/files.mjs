import { readFileSync, writeFileSync } from 'node:fs';

/** Puts texts in the place of others; one that is not there means that the project's template has changed. */
export function edit(file, changes) {
  let text = readFileSync(file, 'utf8');
  for (const [from, to] of changes) {
    if (!text.includes(from)) throw new Error(`${file} does not hold ${from}`);
    text = text.replaceAll(from, () => to);
  }
  writeFileSync(file, text);
}
