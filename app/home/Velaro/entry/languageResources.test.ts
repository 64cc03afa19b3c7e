/*
 * Checks what `inputError` answers for each kind of input once the app's own texts are set. Every
 * row gives a kind, its message, entries that pass and entries that fail; an empty answer means no
 * error.
 */
import { expect, test } from 'vitest';
import { inputError } from '#app/platform/records/inputErrors';
import { setRuntimeTexts } from '#app/platform/screens/runtimeTexts';
import { languageResources } from './languageResources';

// Has to precede the tests, which compare the messages word for word.
setRuntimeTexts(languageResources);

// The edges lie in the pairs: 3000000000 is beyond 32 bits, so it fails as Integer and passes as
// LongInteger; 29 February exists in 2028 but not in 2027.
test.each<[Parameters<typeof inputError>[0], string, string[], string[]]>([
  ['Integer', 'Integer expected!', ['12', '-3'], ['twaalf', '1.5', '3000000000']],
  ['LongInteger', 'Integer expected!', ['3000000000'], ['12a']],
  ['Decimal', 'Decimal expected!', ['1234.5', '7'], ['1,234.5', '1234,5', '.5']],
  ['Currency', 'Currency expected!', ['12.50'], ['€ 12']],
  ['Date', 'Date expected!', ['2028-02-29'], ['2027-02-29', '29-02-2028']],
  ['Time', 'Time expected!', ['23:59:59', '09:40'], ['24:00', '9:40']],
  ['DateTime', 'DateTime expected!', ['2026-12-26 09:40:00'], ['2026-12-26', '2026-12-26 25:00']],
  ['PhoneNumber', 'Phone Number expected!', ['+31 (0)30-123 45 67'], ['nul drie nul']],
  ['Email', 'Email expected!', ['sanne@vora.test'], ['sanne', 'sanne@vora', 'a b@vora.test']],
  ['Text', 'Text expected!', ['alles'], []],
])('%s', (kind, message, good, wrong) => {
  expect(good.map((typed) => inputError(kind, typed))).toEqual(good.map(() => ''));
  expect(wrong.map((typed) => inputError(kind, typed))).toEqual(wrong.map(() => message));
  // A blank entry passes for every kind, unless the third argument makes the field required.
  expect([inputError(kind, ' '), inputError(kind, ' ', true)]).toEqual(['', 'Required field!']);
});
