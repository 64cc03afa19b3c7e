// What the runtime says about a text that somebody typed. Dates are "2026-12-26", times "09:40" or "09:40:00",
// decimals have a point and nothing between their thousands.
import { runtimeText } from '../screens/runtimeTexts';

const isDate = (typed: string) => {
  const made = new Date(`${typed}T00:00:00Z`);
  return /^\d{4}-\d\d-\d\d$/.test(typed) && made.toJSON()?.startsWith(typed) === true;
};
const isTime = (typed: string) => /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/.test(typed);
const isInteger = (typed: string) => /^[+-]?\d+$/.test(typed) && Number.isSafeInteger(Number(typed));
const isDecimal = (typed: string) => /^[+-]?\d+(\.\d+)?$/.test(typed);

const fits = {
  Integer: (typed: string) => isInteger(typed) && Math.abs(Number(typed)) < 2 ** 31,
  LongInteger: isInteger,
  Decimal: isDecimal,
  Currency: isDecimal,
  Date: isDate,
  Time: isTime,
  DateTime: (typed: string) => {
    const [date, time, more] = typed.split(/[ T]/);
    return more === undefined && isDate(date) && isTime(time ?? '');
  },
  Text: () => true,
  PhoneNumber: (typed: string) => /^\+?[\d\s()-]{3,}$/.test(typed),
  Email: (typed: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(typed),
};

/** "" when the text will do: for the `error` of a field. */
export function inputError(kind: keyof typeof fits, typed: string, isMandatory = false): string {
  const text = typed.trim();
  if (!text) return isMandatory ? runtimeText('Validation.Mandatory') : '';
  return fits[kind](text) ? '' : runtimeText(`Validation.${kind}`);
}
