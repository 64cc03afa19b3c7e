/*
 * Lets the writer set from when a post shows and until when. The server first fills the form
 * through CheckPostTimeSpan, and every edit is written straight into that fetched record. When
 * CallSelectTimeSpan rises, the record goes back to the server for a check, after which either an
 * error is shown or TimeSpanSelected carries the approved period to the host.
 */
import { defineComponent } from 'vue';
import { PostVisibilityTimeSpanStrRec } from '#app/feed/Feed_MCS/records';
import { dutchToday } from '#app/libraries/DOvuri_Lib/dates';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { DateField } from '#app/look/DateField';
import { SourceView } from '#app/look/SourceView';
import { TimeField } from '#app/look/TimeField';
import {
  addDays,
  type DateTime,
  dateTime,
  integer,
  isNullDateTime,
  laterOf,
  longInteger,
  nullDate,
} from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { useBusy } from '#app/platform/blocks/busy';
import { Icon } from '#app/platform/blocks/Icon';
import { showError } from '#app/platform/screens/messages';
import * as server from '../serverActions';

type Span = PostVisibilityTimeSpanStrRec;

/** From when a post shows, and until when. The server says which periods can be. */
export const WB_PostEdit_TimeSpanSelection = defineComponent({
  name: 'WB_PostEdit_TimeSpanSelection',
  props: {
    ...inputs({
      PostId: longInteger,
      PostCreatedOn: dateTime,
      PostVisibleFrom: dateTime,
      PostVisibleTill: dateTime,
      /** Rises with every request to check the period and hand it over. */
      CallSelectTimeSpan: integer,
    }),
    TimeSpanSelected: event<[VisibleFrom: DateTime, VisibleTill: DateTime, IsVisibilityChanged: boolean]>(),
  },
  setup(props) {
    const { own, raise, alive } = useBlock(props, { OnParametersChanged });
    // Taken once at setup, so that the check gets the begin the post had when the form opened,
    // even if the input changes later.
    const OldFromDateTime = own.PostVisibleFrom;
    // A plain variable, since nothing on the screen depends on it. It goes up with the first edit
    // and stays so, even if the writer puts the old value back.
    let IsVisibilityChanged = false;
    const CheckPostTimeSpan = useSource(
      PostVisibilityTimeSpanStrRec(),
      async () => (await server.CheckPostTimeSpan(own)).Result,
    );

    // With the counter at 0 the form is fetched. At 1 with a fetched form the period is checked
    // and handed over; at 1 without one, the form is fetched instead.
    function OnParametersChanged(): unknown {
      // a form that has not been filled would hand over a period without its end
      const isSaved = own.CallSelectTimeSpan > 0 && CheckPostTimeSpan.isFetched;
      return isSaved ? OnClick_Save() : CheckPostTimeSpan.refresh();
    }
    // Merges the given fields into the fetched record and marks the period as changed. Edits have
    // to pass through here, or the host is told that nothing changed.
    function OnChange_Visibility(change: Partial<Span>) {
      Object.assign(CheckPostTimeSpan.data, change);
      IsVisibilityChanged = true;
    }
    function OnChange_HasEndDate(HasEndDate: boolean) {
      const { FromDate, EndDate } = CheckPostTimeSpan.data;
      // A first end lies a week after the begin or after today, whichever is later. With today 10
      // March, a begin on 3 March gives 17 March at 23:59, and a begin on 20 March gives 27 March.
      // An end date that is already there is kept.
      const inAWeek = { EndDate: addDays(laterOf(FromDate, dutchToday()), 7), EndTime: '23:59:00' };
      OnChange_Visibility({ HasEndDate, ...(EndDate === nullDate && inAWeek) });
    }
    /** Under a veil: what is changed while the server checks would be lost. */
    const { isBusy, run: OnClick_Save } = useBusy(async () => {
      // PostId 0 means a new post, so any other value tells the server that an existing one is
      // being edited.
      const checked = await server.Post_CheckPostTimeSpans({
        PostVisibilityTimeSpanStr: CheckPostTimeSpan.data,
        IsEditingPost: own.PostId !== 0,
        OldFromDateTime,
      });
      // The block may have left the screen during the check; then neither a message nor an event
      // may follow.
      if (!alive()) return;
      // One invalid date is enough to stop the handing over. The form keeps what was entered, so
      // the writer can correct it.
      if (!checked.IsFromDateValid || !checked.IsEndDateValid)
        return showError(`${checked.FromDateValidationMessage}\r\n${checked.EndDateValidationMessage}`);
      // Without a begin in the answer, the post shows from the moment it was created.
      const VisibleFrom = isNullDateTime(checked.FromDateTime) ? own.PostCreatedOn : checked.FromDateTime;
      await raise(props.TimeSpanSelected, VisibleFrom, checked.EndDateTime, IsVisibilityChanged);
    });

    // The begin can be set only for a new post. Without an end date the end fields are shown empty
    // and disabled, but the record keeps its values, so ticking the box again brings them back.
    function form() {
      const span = CheckPostTimeSpan.data;
      // Makes the handler for one field: change('EndTime') called with '18:00:00' merges {
      // EndTime: '18:00:00' }.
      const change = (name: keyof Span) => (value: string) => OnChange_Visibility({ [name]: value });
      return (
        <div class="post-edit-period">
          <fieldset class="fields" disabled={own.PostId !== 0}>
            <DateField
              id="Input_FromDate"
              label="Begindatum"
              value={span.FromDate}
              onPick={change('FromDate')}
            />
            <TimeField
              id="Input_FromTime"
              label="Begintijd"
              value={span.FromTime}
              onPick={change('FromTime')}
            />
          </fieldset>
          {own.PostId !== 0 && (
            <p class="note">
              <Icon name="info_outline" size={20} />
              Het begin kies je alleen bij een nieuw bericht.
            </p>
          )}
          {/* biome-ignore lint/a11y/noLabelWithoutControl: the control is in the check box */}
          <label class="checkbox-line">
            <WB_CheckBox IsSelected={span.HasEndDate} CheckboxChanged={OnChange_HasEndDate} />
            Haal het bericht later weer van het nieuws
          </label>
          <fieldset class="fields" disabled={!span.HasEndDate}>
            <DateField
              id="Input_EndDate"
              label="Einddatum"
              prompt={span.HasEndDate ? '' : 'Geen'}
              value={span.HasEndDate ? span.EndDate : nullDate}
              onPick={change('EndDate')}
            />
            <TimeField
              id="Input_EndTime"
              label="Eindtijd"
              prompt="Geen"
              value={span.HasEndDate ? span.EndTime : ''}
              onPick={change('EndTime')}
            />
          </fieldset>
        </div>
      );
    }
    return () => (
      <>
        <SourceView source={CheckPostTimeSpan} rows={2}>
          {form}
        </SourceView>
        {isBusy.value && <WB_LoaderPageOverlay />}
      </>
    );
  },
});
