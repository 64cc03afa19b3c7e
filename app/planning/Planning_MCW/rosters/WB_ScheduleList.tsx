/*
 * Loads a store's current week and its full list of weeks in one go, then draws the first as a
 * card and the second as rows under year headings. Both lists sit in one source, which the render
 * function reads and a parameter change refreshes. Card and row share one text line and one event,
 * which hands the host the chosen week's id and title.
 */
import { defineComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { EmptyState, SourceView } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import type { ScheduleStrRec } from '../records';
import './rosters.css';
import { GetCurrWeekWeeklyTimetableByStoreId, GetWeeklyTimetablesByStoreId } from './serverActions';
import { daysOfWeek, runsOf, titleOfWeek } from './weeks';

/**
 * The dates follow from year and week number: week 53 of 2020 runs from 28 December to 3 January.
 */
const lineOf = (week: ScheduleStrRec) => (week.HasSchedule ? daysOfWeek(week) : 'Nog geen rooster');

/** A store's weeks: this one on a card, then all of them year by year. */
export const WB_ScheduleList = defineComponent({
  name: 'WB_ScheduleList',
  props: {
    ...inputs({ StoreId: longInteger }),
    GoToRooster: event<[WeeklyTimeTableId: number, RoosterTitle: string]>(),
  },
  setup(props) {
    // `weeks` is declared further down and itself needs `own`, so the arrow may read it only once
    // setup has passed that line.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => weeks.refresh() });
    // together, so that the card does not push the rows away
    const weeks = useSource(
      { current: [], all: [] },
      async () => {
        // Both requests start together, and if either fails the whole load fails, so one list is
        // not shown without the other. `own.StoreId` is read on each load, so a refresh asks for
        // the store of that moment.
        const [current, all] = await Promise.all([
          GetCurrWeekWeeklyTimetableByStoreId({ StoreId: own.StoreId }),
          GetWeeklyTimetablesByStoreId({ StoreId: own.StoreId }),
        ]);
        return { current: current.ScheduleList, all: all.ScheduleList };
      },
      { live: true },
    );
    // Does not look at `HasSchedule`; its callers do. The card is disabled and the row gets no
    // `Click` while a week has no roster.
    const GoToSchedule = ({ WeeklyTimeTableId, WeekNumber }: ScheduleStrRec) =>
      raise(props.GoToRooster, WeeklyTimeTableId, titleOfWeek(WeekNumber));

    const card = (week: ScheduleStrRec) => (
      <button
        type="button"
        class="current-week"
        disabled={!week.HasSchedule}
        onClick={() => GoToSchedule(week)}
      >
        <span>
          <span class="small">Deze week</span> <strong>{titleOfWeek(week.WeekNumber)}</strong>{' '}
          <span>{lineOf(week)}</span>
        </span>
        {week.HasSchedule && <Icon name="chevron_right" />}
      </button>
    );
    const row = (week: ScheduleStrRec) => {
      // Unread notifications alone do not mark a week as new: without a roster there is nothing to
      // open.
      const isNew = week.HasSchedule && week.HasUnreadNotifications;
      return (
        <WB_ListItemContentRow_v2
          key={week.WeeklyTimeTableId}
          class={!week.HasSchedule && 'unavailable'}
          Click={week.HasSchedule ? () => GoToSchedule(week) : undefined}
        >
          {{
            left: () => (
              <WB_IconCircle ExtendedClass={isNew ? 'notification-new' : ''}>
                {{ icon: () => <Icon name="calendar_today" /> }}
              </WB_IconCircle>
            ),
            title: () => [isNew && <span role="img" aria-label="Nieuw" />, titleOfWeek(week.WeekNumber)],
            content: () => lineOf(week),
            right: () => week.HasSchedule && <Icon name="chevron_right" />,
          }}
        </WB_ListItemContentRow_v2>
      );
    };
    // Rows must arrive ordered by year: 2025, 2025, 2024 gives two sections, but 2025, 2024, 2025
    // would give three. A run holds at least one row, so `rows[0]` exists, and its id stays a
    // distinct key even if a heading comes back.
    const years = (all: ScheduleStrRec[]) =>
      runsOf(all, ({ Year }) => String(Year)).map(({ heading, rows }) => (
        <WB_Section key={rows[0].WeeklyTimeTableId} HasTitle>
          {{ title: () => heading, content: () => rows.map(row) }}
        </WB_Section>
      ));
    // At most one card is drawn, and none for an empty answer. The empty state looks at the full
    // list alone, so it can stand below a card.
    return () => (
      <SourceView source={weeks}>
        {() => (
          <>
            {weeks.data.current.slice(0, 1).map(card)}
            {years(weeks.data.all)}
            {weeks.data.all.length === 0 && (
              <EmptyState
                title="Nog geen roosters"
                text="Je krijgt een melding zodra je rooster klaarstaat."
              />
            )}
          </>
        )}
      </SourceView>
    );
  },
});
