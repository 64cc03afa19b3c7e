/*
 * Explains that a store arranges a kind of request elsewhere, and offers the way to the job app or
 * back to the planning. Meanwhile it has the request that led here marked as read. One setting id
 * decides both the wording and the server action for that mark.
 */
import { defineComponent } from 'vue';
import { Button } from '#app/look/Button';
import {
  Wrapper_LeaveRequestReadNotification,
  Wrapper_ShiftRequestReadNotification,
} from '#app/planning/Planning_MCS/requestActions';
import { PlanningSetting } from '#app/planning/Planning_MCS/staticLists';
import { longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { markRead } from '../outcomes';
import { useJobApp } from './jobApp';
import './overview.css';

/** Tells that a store handles leave, or else take-over, in the job app; the request that led here counts as read. */
export const WB_FunctionNotSupported = defineComponent({
  name: 'WB_FunctionNotSupported',
  props: {
    ...inputs({ PlanningSettingId: text, Id: longInteger, StoreId: longInteger }),
    NotificationRead: event(),
    GoBackToPlanning: event(),
  },
  setup(props) {
    // `markRead` tells the host after 500 ms or as soon as the mark is accepted. With a mark that
    // takes 800 ms both can happen, so `NotificationRead` may come twice.
    const { own, raise, later } = useBlock(props, {
      OnReady: (): unknown =>
        markRead('WB_FunctionNotSupported.OnReady', later, SetNotificationAsRead, () =>
          props.NotificationRead?.(),
        ),
    });
    const openJobApp = useJobApp();
    // The id arrives as text while the static list holds a number, hence `String`. Whatever is not
    // leave, an empty id included, counts as a take-over.
    const isLeave = (): boolean => own.PlanningSettingId === String(PlanningSetting.leaveRequest);

    // `own.Id` is a leave request's id or a shift request's id, depending on the setting; the two
    // must be handed in as a matching pair.
    const SetNotificationAsRead = () =>
      isLeave()
        ? Wrapper_LeaveRequestReadNotification({ LeaveRequestId: own.Id })
        : Wrapper_ShiftRequestReadNotification({ ShiftRequestId: own.Id });
    return () => (
      <section class="section function-not-supported">
        <span class="icon-circle">
          <Icon name="work_outline" />
        </span>
        <h1 class="h2">{isLeave() ? 'Verlof' : 'Een overname'} regel je in de job-app</h1>
        <p class="text2">Deze winkel doet dat niet in Velaro. In de job-app zie je hoe het ervoor staat.</p>
        <Button onClick={() => openJobApp(own.StoreId)}>{() => 'Open de job-app'}</Button>
        <Button kind="secondary" onClick={() => raise(props.GoBackToPlanning)}>
          {() => 'Terug naar planning'}
        </Button>
      </section>
    );
  },
});
