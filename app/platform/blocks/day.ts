// A view that says "Vandaag" grows old at midnight: it reads the day here, and is drawn again when that has changed.
import { ref } from 'vue';
import { addDays, type DateOnly, joinDateTime, today } from '../records/dateTime';

const followed = ref('');

/** Today, for what a view says of a day. */
export function dayInView(): DateOnly {
  void followed.value;
  return today();
}

let midnight: ReturnType<typeof setTimeout>;
/** At the start and at each return to the app, whose timers may have slept. */
export function followDay(): void {
  followed.value = today();
  clearTimeout(midnight);
  midnight = setTimeout(followDay, Date.parse(joinDateTime(addDays(today(), 1), '00:00')) - Date.now());
}
