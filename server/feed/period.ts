// The period in which a post shows. The form's dates and times are those of the server's clock, which is Dutch.
import { PostVisibilityTimeSpanStrRec } from '#app/feed/Feed_MCS/records';
import { CheckPostTimeSpan, Post_CheckPostTimeSpans } from '#app/feed/Feed_MCW/WBFlowPostEdit/serverActions';
import {
  type DateTime,
  dateOf,
  formatDateTime,
  isNullDateTime,
  isOnCalendar,
  joinDateTime,
  laterOf,
  now,
  nullDate,
  nullDateTime,
} from '#app/platform';
import { serve, signedIn } from '../core/actions';

/** Why a post cannot end then, for the user to read; "" when it can. */
export const problemWithEnd = (start: DateTime, end: DateTime, moment: DateTime): string =>
  end > laterOf(start, moment) ? '' : 'Kies een einde dat nog komt en na het begin ligt.';

const minuteOf = (moment: DateTime) => formatDateTime(moment, 'HH:mm:00');

serve(CheckPostTimeSpan, signedIn, ({ PostVisibleFrom, PostVisibleTill }) => {
  const [HasFromDate, HasEndDate] = [!isNullDateTime(PostVisibleFrom), !isNullDateTime(PostVisibleTill)];
  const start = HasFromDate ? PostVisibleFrom : now();
  const end = HasEndDate ? { EndDate: dateOf(PostVisibleTill), EndTime: minuteOf(PostVisibleTill) } : {};
  const span = { FromDate: dateOf(start), FromTime: minuteOf(start), HasFromDate, HasEndDate, ...end };
  return { Result: PostVisibilityTimeSpanStrRec(span) };
});

/** A field that is empty, or holds something that the calendar cannot carry, names no moment. */
function momentAt(date: string, time: string): DateTime | undefined {
  const moment = date > nullDate ? joinDateTime(date, time) : '';
  return isOnCalendar(Date.parse(moment)) ? moment : undefined;
}

serve(Post_CheckPostTimeSpans, signedIn, ({ PostVisibilityTimeSpanStr: span, ...post }) => {
  const moment = now();
  const asked = momentAt(span.FromDate, span.FromTime);
  const planned = asked && (asked > moment ? asked : nullDateTime);
  const start = post.IsEditingPost ? post.OldFromDateTime : planned;
  const end = span.HasEndDate ? momentAt(span.EndDate, span.EndTime) : nullDateTime;
  let EndDateValidationMessage = '';
  if (!end) EndDateValidationMessage = 'Kies een einddatum.';
  else if (span.HasEndDate) EndDateValidationMessage = problemWithEnd(start ?? moment, end, moment);
  return {
    IsFromDateValid: !!start,
    FromDateValidationMessage: start ? '' : 'Kies een begindatum.',
    FromDateTime: start,
    IsEndDateValid: !EndDateValidationMessage,
    EndDateTime: end,
    EndDateValidationMessage,
  };
});
