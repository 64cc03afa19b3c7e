import { staticList } from '#app/platform';

/** For how long all alerts can be silenced. The phone and the server name one by its `Code`. */
export const DoNotDisturbDuration = staticList({
  hour: { Code: '1H', Label: '1 uur', Hours: 1 },
  fourHours: { Code: '4H', Label: '4 uur', Hours: 4 },
  eightHours: { Code: '8H', Label: '8 uur', Hours: 8 },
  day: { Code: '1D', Label: '1 dag', Hours: 24 },
  week: { Code: '1W', Label: '1 week', Hours: 7 * 24 },
  twoWeeks: { Code: '2W', Label: '2 weken', Hours: 14 * 24 },
});
