/*
 * Draws the planning's start from two records on the phone, what the store offers and how much
 * news there is, and from a role that the server tells. The offers decide which buttons and
 * entries appear; counts and role fill in as they arrive. When the block is ready, and again for
 * another store, `recount` has the counters updated, rereads them and tells the host. The time
 * from setup to the first offers is reported once.
 */
import { defineComponent, onErrorCaptured } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { CheckIfCurrentUserHasRole, OS_KOVA_Admin, OS_KOVA_Manager } from '#app/libraries/DOvuri_Lib/roles';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_NotificationList } from '#app/libraries/DOvuri_Pat/WB_NotificationList';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Applications, FlowType, GlobalType } from '#app/monitoring/VO_KT_Customer_Data/staticLists';
import { CloseTransaction, OpenTransaction } from '#app/monitoring/VO_KT_Logs_BL/transactions';
import {
  LocalPlanningCountersRec,
  LocalUserStorePlanningFeaturesRec,
} from '#app/planning/Planning_MCS/records';
import { LocalPlanningCounters, LocalUserStorePlanningFeatures } from '#app/planning/Planning_MCS/tables';
import { boolean, CommunicationFailure, currentUserId, integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { CONST_NumberNotificationToDisplayOnHomePage } from '../constants';
import { Update_CounterManager } from '../counters';
import { planningModuleTypeIdList } from '../moduleTypes';
import { useJobApp } from './jobApp';
import { CheckUserIsKOVAAdminOrManager } from './serverActions';
import { WB_PlanningBigButtonNew } from './WB_PlanningBigButtonNew';

/** What a store offers for planning, and how much news waits for the user. */
export const WB_PlanningOverview = defineComponent({
  name: 'WB_PlanningOverview',
  props: {
    ...inputs({ IsOnline: boolean, Refresh: integer, StoreId: longInteger }),
    NewLeaveRequest: event(),
    NewShiftRequest: event(),
    SeeAllNotifications: event(),
    SeeRoosters: event(),
    SeeLeaveRequestList: event(),
    SeeShiftTakeOverInbox: event(),
    SeeMyShiftTakeOver: event(),
    ExtraAvailability: event(),
    ManagerTools: event(),
    /** The counts on the phone are new. */
    Counted: event(),
  },
  setup(props) {
    // `recount` and `OnParametersChanged` are function declarations and can be named before they
    // are written. `role` is a constant from further down, so it needs the arrow.
    const { own } = useBlock(props, {
      // without a line nobody is a manager until it is back
      OnInitialize: (): unknown => role.refresh().catch(unlessUnreachable),
      OnReady: recount,
      OnParametersChanged,
    });
    // Taken before the sources are made, so that their reading falls within the measured time.
    // Undefined later means that the time has been reported.
    let StartInMillis: number | undefined = OpenTransaction();
    // The store of the latest count; 0 stands for none yet, as `recount` skips a store id of 0.
    let countedStore = 0;
    const openJobApp = useJobApp();
    // Counts are kept per user and per store. The query reads `own.StoreId` whenever it runs, so a
    // refresh after a change of store finds the other row, or an empty record if there is none.
    const GetLocalPlanningCounterByUserId = useSource(
      LocalPlanningCountersRec(),
      () =>
        LocalPlanningCounters.firstOrEmpty((q) =>
          q.where('UserId', '=', currentUserId()).where('StoreId', '=', own.StoreId),
        ),
      { live: 'synced' },
    );
    // `after` ends the timing here, because these offers are what the drawing waits for.
    const GetLocalUserStorePlanningFeatures = useSource(
      LocalUserStorePlanningFeaturesRec(),
      () => LocalUserStorePlanningFeatures.firstOrEmpty((q) => q.where('StoreId', '=', own.StoreId)),
      { after: closeTransaction, live: 'synced' },
    );
    // Fetched on demand, by `OnInitialize`. Until the answer is there `isManager` goes by the
    // roles known on the phone, and after an error it says no.
    const role = useSource(CheckUserIsKOVAAdminOrManager.outputs(), () => CheckUserIsKOVAAdminOrManager({}), {
      onDemand: true,
      live: true,
    });
    /** What the server will say, as the phone knows it: the entry must not come between the others later. */
    const isManager = () =>
      role.isFetched
        ? role.data.IsAdminOrManager
        : !role.error && [OS_KOVA_Manager, OS_KOVA_Admin].some(CheckIfCurrentUserHasRole);
    // the notifications say in their own place that they are out of reach
    onErrorCaptured(
      (error, from) =>
        !(error instanceof CommunicationFailure && from?.$options.name === 'WB_NotificationList'),
    );

    // First shows what the phone already knows of the store, then counts anew if needed. After a
    // count for store 12, a new `Refresh` number costs two local reads; a change to store 15 also
    // starts a recount.
    async function OnParametersChanged(): Promise<void> {
      await GetLocalPlanningCounterByUserId.refresh();
      await GetLocalUserStorePlanningFeatures.refresh();
      if (own.StoreId !== countedStore) await recount();
    }
    async function recount(): Promise<void> {
      // Leaves before `countedStore` is set: a store met while offline stays uncounted, and a
      // later change of parameters tries again.
      if (!own.IsOnline || !own.StoreId) return;
      // Set before the waiting starts, so a change of parameters during the count does not begin a
      // second one for the same store.
      countedStore = own.StoreId;
      await Update_CounterManager(own.StoreId).catch(unlessUnreachable);
      // Must follow the update: read earlier, the row would still hold the old counts, and the
      // host would be told too soon.
      await GetLocalPlanningCounterByUserId.refresh();
      await props.Counted?.(); // the badge follows also when the user has gone on to another tab
    }
    /** Times the way from the start to the entries. */
    function closeTransaction() {
      // The offers can be fetched many times, and this runs after each of them; only the first
      // gets past this line.
      if (StartInMillis === undefined) return;
      CloseTransaction({
        StartInMillis,
        GlobalTypeId: GlobalType.planningOverview,
        Action: 'WB_PlanningOverview',
        ExternalApp: Applications.velaro,
        Message: '',
        FlowTypeId: FlowType.planningOverview,
        AuxJSON: '',
      });
      // Closes the gate for later fetches, which would otherwise report the time since setup as if
      // the block had just started.
      StartInMillis = undefined;
    }

    // Both buttons hang on the store's offers alone; the role plays no part here.
    const buttons = ({
      IsLeaveRequestAvailable,
      IsShiftTakeOverAvailable,
    }: LocalUserStorePlanningFeaturesRec) => (
      <div class="planning-big-buttons">
        {IsLeaveRequestAvailable && (
          <WB_PlanningBigButtonNew
            Title="Verlof aanvragen"
            MaterialIconNameId="wb_sunny"
            ExtendedClass="planning-big-button-new-leave-request"
            Click={props.NewLeaveRequest}
          />
        )}
        {IsShiftTakeOverAvailable && (
          <WB_PlanningBigButtonNew
            Title="Overname vragen"
            MaterialIconNameId="swap_horiz"
            ExtendedClass="planning-big-button-new-shift-request"
            Click={props.NewShiftRequest}
          />
        )}
      </div>
    );
    // The title doubles as key and must be unique among the entries. Without a `count` the entry
    // stands for something that has no news to tell, and passes 0.
    const entry = (title: string, icon: string, Click: (() => unknown) | undefined, count = 0) => (
      <MenuRow key={title} {...{ title, icon, count, Click }} />
    );
    // Conditions leave `false` in the array, which Vue draws as nothing, and the two take-over
    // entries form a nested array. A store with leave alone, seen by someone who is no manager,
    // gives Roosters and Mijn verlof; take-over adds two more. The job app's entry is written out
    // because `entry` has no `leavesApp`.
    const entries = (offers: LocalUserStorePlanningFeaturesRec, counts: LocalPlanningCountersRec) => [
      entry('Roosters', 'calendar_today', props.SeeRoosters, counts.CountSchedule),
      offers.IsLeaveRequestAvailable &&
        entry('Mijn verlof', 'wb_sunny', props.SeeLeaveRequestList, counts.CountLeaveRequest),
      offers.IsShiftTakeOverAvailable && [
        entry('Verzoeken van collega’s', 'inbox', props.SeeShiftTakeOverInbox, counts.CountInbox),
        entry('Mijn overnameverzoeken', 'swap_horiz', props.SeeMyShiftTakeOver, counts.CountMyShiftRequests),
      ],
      offers.IsExtraAvailabilityAvailable &&
        entry('Extra beschikbaarheid', 'event_available', props.ExtraAvailability),
      isManager() &&
        entry('Overnames beoordelen', 'assignment_turned_in', props.ManagerTools, counts.CountManager),
      offers.IsJobAppAvailable && (
        <MenuRow
          key="job app"
          title="Vacatures in de job-app"
          icon="work_outline"
          leavesApp
          Click={() => openJobApp(own.StoreId)}
        />
      ),
    ];
    // Draws nothing until the offers are read, so no entry appears that the store lacks. The
    // counts are not waited for: their empty record serves until the real one is there.
    return () => {
      const { data: offers, isFetched } = GetLocalUserStorePlanningFeatures;
      return (
        isFetched && (
          <div>
            {buttons(offers)}
            <section class="section planning-notifications">
              <WB_NotificationList
                NumberRecords={CONST_NumberNotificationToDisplayOnHomePage()}
                ShowTotalNotificationURL
                ModuleTypeIdList={planningModuleTypeIdList}
                Refresh={own.Refresh}
                AllNotificationsClicked={props.SeeAllNotifications}
              />
            </section>
            <WB_Section>
              {{ content: () => entries(offers, GetLocalPlanningCounterByUserId.data) }}
            </WB_Section>
          </div>
        )
      );
    };
  },
});
