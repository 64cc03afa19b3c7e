// Who did something in the demonstration and when, and the days that it was about.
import { addDays, joinDateTime, today } from '#app/platform';
import { demoStores } from '../users/demo';

export const by = (userId: number, hoursAgo: number) => ({
  userId,
  storeId: demoStores.utrecht,
  at: new Date(Date.now() - hoursAgo * 3_600_000).toISOString(),
});
/** So many days from today, between two times. */
export const on = (days: number, from = '00:00', until = '00:00') => {
  const date = addDays(today(), days);
  return { StartDateTime: joinDateTime(date, from), EndDateTime: joinDateTime(date, until) };
};
