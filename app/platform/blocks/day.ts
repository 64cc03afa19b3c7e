// A view that says "Vandaag" grows old at midnight: it reads the day here, and is drawn again when that has changed.
import { ref } from 'vue';
import { serverNow } from '../calls/serverClock';
import { addDays, type DateOnly, type DateTime, joinDateTime, today } from '../records/dateTime';

const followed = ref('');
const returns = ref(0);

/** Today, for what a view says of a day. */
export function dayInView(): DateOnly {
  void followed.value;
  return today();
}

/** For what a view says only until then: once that has passed, it is drawn again at the next return to the app. */
export function isAhead(moment: DateTime): boolean {
  if (moment <= serverNow()) return false;
  void returns.value;
  return true;
}

let midnight: ReturnType<typeof setTimeout>;
/** At the start and at each return to the app, whose timers may have slept. */
export function followDay(): void {
  followed.value = today();
  returns.value += 1;
  clearTimeout(midnight);
  midnight = setTimeout(followDay, Date.parse(joinDateTime(addDays(today(), 1), '00:00')) - Date.now());
}
