// How the app names moments: "Vandaag 14:05", "Gisteren 09:30", "03-06-2026 12:00".
import { addDays, type DateOnly, type DateTime, dateOf, formatDateTime } from '#app/platform';
import { dayInView } from '#app/platform/blocks/day';
import { dutchDateOf, dutchTimeOf, dutchToday } from '../DOvuri_Lib/dates';

export function Format_MessageDate(date: DateOnly, today = dayInView()): string {
  if (date === today) return 'Vandaag';
  if (date === addDays(today, -1)) return 'Gisteren';
  return date.split('-').reverse().join('-');
}

export const Format_MessageDateTime = (dateTime: DateTime): string =>
  `${Format_MessageDate(dateOf(dateTime))} ${formatDateTime(dateTime, 'HH:mm')}`;

/** The same of what is planned by the clock in the stores, such as from when a post shows. */
export const Format_PlannedDateTime = (dateTime: DateTime): string =>
  `${Format_MessageDate(dutchDateOf(dateTime), dutchToday())} ${dutchTimeOf(dateTime).slice(0, 5)}`;

const months = 'Januari Februari Maart April Mei Juni Juli Augustus September Oktober November December';
const weekdays = 'Zondag Maandag Dinsdag Woensdag Donderdag Vrijdag Zaterdag';
const weekdaysShort = 'Zo Ma Di Wo Do Vr Za';

const quoted = (label: string) => `'${label}'`;
const quotedList = (labels: string) => `[${labels.split(' ').map(quoted).join(',')}]`;

/** The date picker's Dutch labels, in the notation of its advanced options. */
export function AdvancedFormat_DatePickerInDutch(): string {
  const members = {
    previousMonth: quoted('Vorige maand'),
    nextMonth: quoted('Volgende maand'),
    months: quotedList(months),
    weekdays: quotedList(weekdays),
    weekdaysShort: quotedList(weekdaysShort),
  };
  const lines = Object.entries(members).map(([name, value]) => `    ${name.padEnd(14)}: ${value}`);
  return ['{ i18n: {', lines.join(',\r\n'), '}}'].join('\r\n');
}
