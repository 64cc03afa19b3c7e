/*
 * Pins the text helpers by table: a row holds an input and the exact result, so a changed pattern
 * or step order fails under its own name. The cases need no set-up and share no state.
 */
import { expect, test } from 'vitest';
import {
  byName,
  Diacritics_Remove,
  Filter_ConditionFormat,
  Format_DisplayLongName,
  identifierOf,
  isOnWhiteList,
  Text_Normalize,
  Text_RegexReplace,
} from './texts';

// "Ærø" stays because Unicode decomposition splits off accents, not ligatures or strokes.
// Text_Normalize drops "é" whole, and it drops the tab before blanks become hyphens, so "2.1" and
// "final" join.
test.each([
  [Diacritics_Remove, 'Crème brûlée, Ångström', 'Creme brulee, Angstrom'],
  [Diacritics_Remove, 'Ærø', 'Ærø'],
  [Text_Normalize, 'Café  au lait!', 'Caf-au-lait'],
  [Text_Normalize, ' versie 2.1\tfinal', '-versie-2.1final'],
  [Text_Normalize, 'éü', ''],
])('%o of "%s" is "%s"', (change, text, expected) => expect(change(text)).toBe(expected));

test('the first match is answered, whatever the flags', () => {
  const Input = 'bestelling 12 en 345';
  // A new RegExp starts at index 0, so "g" gives "12" as well.
  for (const Options of ['', 'g'])
    expect(Text_RegexReplace({ Input, RegEx: '\\d+', Options })).toEqual({ Result: '12', IsMatch: true });
  expect(Text_RegexReplace({ Input, RegEx: 'x', Options: '' })).toEqual({ Result: '', IsMatch: false });
  expect(() => Text_RegexReplace({ Input, RegEx: '(', Options: '' })).toThrow();
});

// An empty keyword keeps every entry. "renevisser" fails since the blank inside the name counts.
test.each([
  ['', true],
  ['Visser ', true],
  ['rene', true],
  ['RENÉ v', true],
  ['renevisser', false],
])('a search for "%s" finds René Visser: %s', (Keyword, expected) =>
  expect(Filter_ConditionFormat({ Text: 'René Visser', Keyword })).toBe(expected),
);

test('names are sorted as a Dutch reader looks for them', () => {
  // "’s-Hertogenbosch" sorts under the s, after "Özlem" and before "Zoë".
  const sorted = ['Alphen', 'Kassa 2', 'Kassa 10', 'özlem de Wit', 'Özlem Visser', '’s-Hertogenbosch', 'Zoë'];
  expect(sorted.toReversed().sort(byName((name) => name))).toEqual(sorted);
});

test('long names are cut between characters', () => {
  expect(Format_DisplayLongName({ Text: 'rooster.pdf', MaxChar: 11 })).toBe('rooster.pdf');
  // Each emoji is two UTF-16 units, yet counts once; the ellipsis comes on top of MaxChar.
  expect(Format_DisplayLongName({ Text: '🌿🌿🌿', MaxChar: 2 })).toBe('🌿🌿…');
});

test.each([
  ['12', 12],
  [' 7 ', 7],
  ['', 0],
  ['1.5', 0],
  ['1e3', 0],
  ['12a', 0],
  ['99999999999999999999', 0],
])('the identifier in "%s" is %i', (text, id) => expect(identifierOf(text)).toBe(id));

// The trailing comma leaves an empty entry, which is filtered out, so an empty type finds no
// match.
test.each([
  ['image/JPEG', true],
  ['image/png', true],
  ['image/pn', false],
  ['', false],
])('white list: "%s" %s', (type, expected) =>
  expect(isOnWhiteList(type, 'image/jpeg, Image/PNG,')).toBe(expected),
);
