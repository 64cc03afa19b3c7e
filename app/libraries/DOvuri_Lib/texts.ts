/** "Crème brûlée" becomes "Creme brulee". */
export const Diacritics_Remove = (Text: string): string =>
  Text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');

/** "versie 2.1, final" becomes "versie-2.1-final": only plain letters, digits and points stay. */
export const Text_Normalize = (Text: string): string =>
  Text.replace(/[^A-Za-z0-9. ]/g, '')
    .replace(/ {2,}/g, ' ')
    .replaceAll(' ', '-');

/** The first match; despite its name it replaces nothing. */
export function Text_RegexReplace({
  Input,
  RegEx,
  Options,
}: {
  Input: string;
  RegEx: string;
  Options: string;
}) {
  const match = new RegExp(RegEx, Options).exec(Input);
  return { Result: match?.[0] ?? '', IsMatch: match !== null };
}

const plainly = (text: string) => Diacritics_Remove(text).toLowerCase();

/** Whether a search by name keeps an entry, whatever its capitals and accents, and the blank that a keyboard adds. */
export const Filter_ConditionFormat = ({ Text, Keyword }: { Text: string; Keyword: string }): boolean =>
  plainly(Text).includes(plainly(Keyword).trim());

const dutch = new Intl.Collator('nl', { numeric: true });
const spoken = (name: string) => name.replace(/['’]/g, '');

/**
 * For `sort`: a database puts "'s-Hertogenbosch" before "Alphen", "Özlem" after "Zoë" and "Kassa 10" before "Kassa 2".
 */
export const byName =
  <T>(nameOf: (one: T) => string) =>
  (a: T, b: T): number =>
    dutch.compare(spoken(nameOf(a)), spoken(nameOf(b)));

export function Format_DisplayLongName({ Text, MaxChar }: { Text: string; MaxChar: number }): string {
  const characters = [...Text]; // an emoji is one of them
  return characters.length > MaxChar ? `${characters.slice(0, MaxChar).join('')}…` : Text;
}

/** The identifier in a text, such as an attribute of a push; anything but a whole number is the null identifier. */
export const identifierOf = (text: string): number =>
  /^\s*\d+\s*$/.test(text) && Number.isSafeInteger(Number(text)) ? Number(text) : 0;

/** The MIME types of a list such as "image/jpeg, image/png". */
export const typesOnWhiteList = (whiteList: string): string[] =>
  whiteList
    .toLowerCase()
    .split(',')
    .map((type) => type.trim())
    .filter(Boolean);

export const isOnWhiteList = (mimeType: string, whiteList: string): boolean =>
  typesOnWhiteList(whiteList).includes(mimeType.trim().toLowerCase());
