/*
 * Shows one weekly roster as a growing list, in which the user's own shifts come first and the
 * colleagues' shifts follow under day headings. Rows are fetched in steps as the reader nears the
 * end, and the render function splits what has arrived so far into the two groups. The fetch is
 * also tied to a read notification, after which the host can hear that the week's status changed.
 * A new week id refreshes the same source.
 */
import { defineComponent } from 'vue';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { FailedRow, SourceView } from '#app/look/SourceView';
import { Wrapper_ScheduleReadNotification } from '#app/planning/Planning_MCS/requestActions';
import { longInteger } from '#app/platform';
import { event, inputs, plain, useBlock } from '#app/platform/blocks/blocks';
import { ScrollEnd } from '#app/platform/blocks/ScrollEnd';
import { useGrowingRows } from '../lists/useRows';
import { markRead } from '../outcomes';
import type { RosterLineRec } from '../records';
import './rosters.css';
import { GetSchedulesByWeeklyTimetableId } from './serverActions';
import { runsOf } from './weeks';

/**
 * Doubles as the grouping key, so weekday and date together decide where a new section starts.
 */
const dayOf = ({ DayName, Date: date }: RosterLineRec) => `${DayName} ${date}`;
/**
 * Rounds to two decimals and drops trailing zeros: 7.3333 becomes "7,33 uur", 7.5 becomes "7,5
 * uur" and 8 becomes "8 uur".
 */
const hoursText = (hours: number) => `${String(Math.round(hours * 100) / 100).replace('.', ',')} uur`;

/**
 * Own shifts have no day headings above them, so the day takes the place of the name in the title.
 */
const ownDay = (shift: RosterLineRec) => [
  `${shift.DayName} `,
  <span class="roster-date" key="date">
    {shift.Date}
  </span>,
];

/** Plain elements: a week has hundreds of these. */
const line = (shift: RosterLineRec) => (
  <div class="row roster-line" key={shift.ScheduleId}>
    <div class="row-main">
      <div class="row-text">
        <div class="row-title">{shift.IsOwn ? ownDay(shift) : shift.UserName}</div>
        <div class="row-content">{[shift.DepartmentName, shift.Remark].filter(Boolean).join(' · ')}</div>
      </div>
      <div class="roster-hours number">
        <div class="row-title">{`${shift.StartTime} – ${shift.EndTime}`}</div>
        {shift.EndTime <= shift.StartTime && <div class="row-content">tot de volgende dag</div>}
        <div class="row-content">{hoursText(shift.Hours)}</div>
        {shift.IsOwn && shift.BreakHours > 0 && (
          <div class="row-content">{`+ ${Math.round(shift.BreakHours * 60)} min pauze`}</div>
        )}
      </div>
    </div>
  </div>
);

/** One week: the user's own shifts, then the colleagues' day by day. */
export const WB_ScheduleView = defineComponent({
  name: 'WB_ScheduleView',
  props: {
    ...inputs({ WeeklyTimetableId: longInteger }),
    ScheduleStatus: event<[WeeklyTimetableId: number]>(),
  },
  setup(props) {
    const { own, later } = useBlock(props, { OnParametersChanged: (): unknown => source.refresh() });
    // The fetch function gets the number of rows to ask for and reads the week id anew on each
    // call. The `after` handler is a function declaration further down, which is hoisted and so
    // can be passed here already.
    const { source, OnScrollEnding } = useGrowingRows(
      async (MaxRecords) =>
        (await GetSchedulesByWeeklyTimetableId({ WeeklyTimetableId: own.WeeklyTimetableId, MaxRecords }))
          .List,
      { IncrementRecords: 50, after: OnAfterFetch_GetSchedulesByWeeklyTimetableId },
    );
    // The id is taken once, so the notification and the event concern the same week even if the
    // parameter changes in between. A host that does not listen is skipped.
    function OnAfterFetch_GetSchedulesByWeeklyTimetableId(): Promise<void> {
      const { WeeklyTimetableId } = own;
      return markRead(
        'WB_ScheduleView.OnAfterFetch_GetSchedulesByWeeklyTimetableId',
        later,
        () => Wrapper_ScheduleReadNotification({ WeeklyTimetableId }),
        () => props.ScheduleStatus?.(WeeklyTimetableId),
      );
    }

    function week() {
      const lines = plain(source.data);
      const mine = lines.filter(({ IsOwn }) => IsOwn);
      // Relies on the server's order, own rows first. With 3 own rows among 50, the colleagues
      // start at index 3; an own row further down would show up twice and push a colleague's row
      // out.
      const days = runsOf(lines.slice(mine.length), dayOf);
      const free = (
        <WB_ListItem_EmptyList
          Text="Je staat deze week niet op het rooster"
          MaterialIconNameId="calendar_today"
        />
      );
      // Headings serve as keys, so a day must not come back after another one. The row count as
      // key gives a fresh `ScrollEnd` whenever the number of rows changes; after an error the
      // retry row stands in its place.
      return (
        <>
          <WB_Section class="roster-own" HasTitle HasMarginTop={false}>
            {{ title: () => 'Jouw diensten', content: () => (mine.length > 0 ? mine.map(line) : free) }}
          </WB_Section>
          {days.length > 0 && <h2 class="label">Je collega’s</h2>}
          {days.map(({ heading, rows }) => (
            <WB_Section key={heading} HasTitle>
              {{ title: () => heading, content: () => rows.map(line) }}
            </WB_Section>
          ))}
          {source.error ? (
            <FailedRow retry={source.refresh} error={source.error} />
          ) : (
            <ScrollEnd key={lines.length} Reached={OnScrollEnding} />
          )}
        </>
      );
    }
    return () => <SourceView source={source}>{week}</SourceView>;
  },
});
