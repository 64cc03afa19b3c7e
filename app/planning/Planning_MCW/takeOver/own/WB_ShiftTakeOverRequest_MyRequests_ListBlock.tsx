/*
 * Lists the user's own requests in one of two shapes. The archive is a single group with status
 * tags; the other view puts requests still with colleagues, shown with answer counts, above those
 * submitted or finished. Both groups have their own source, and a change of parameters refreshes
 * the sources that the current view shows. One row builder serves both kinds of request, with the
 * status part passed in.
 */
import type { VNode } from 'vue';
import { defineComponent } from 'vue';
import { boolean, longInteger } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { WB_FormatDateWithTime } from '../../dates/WB_FormatDateWithTime';
import { group, RequestList } from '../../lists/RequestList';
import { RequestRow } from '../../lists/RequestRow';
import { useGrowingRows, useWholeRows } from '../../lists/useRows';
import type { MyShiftRequestStrRec, MyShiftRequestTotalsRec } from '../../records';
import { WB_ShiftRequestStatusTag } from '../../shared/WB_ShiftRequestStatusTag';
import { MyRequests_GetMyShiftRequests, MyRequests_GetSentToColleagues } from '../serverActions';
import { answerIcons } from '../shared/answerIcons';
import '../takeOver.css';

export const WB_ShiftTakeOverRequest_MyRequests_ListBlock = defineComponent({
  name: 'WB_ShiftTakeOverRequest_MyRequests_ListBlock',
  props: {
    ...inputs({ IsArchive: boolean, StoreId: longInteger }),
    OnClick_ShiftRequest: event<[ShiftRequestId: number]>(),
  },
  setup(props) {
    // OnParametersChanged is a function declaration further down; hoisting makes it available
    // here, and it finds the two sources when it runs.
    const { own, raise } = useBlock(props, { OnParametersChanged });
    const GetMyShiftRequests_SentToCol2 = useWholeRows(
      async () => (await MyRequests_GetSentToColleagues(own)).MyShiftRequestTotalsList,
    );
    // The row helper supplies MaxRecords at each read, and it is merged with the block's own
    // inputs.
    const GetMyShiftRequests = useGrowingRows(
      async (MaxRecords) =>
        (await MyRequests_GetMyShiftRequests({ ...own, MaxRecords })).MyShiftRequestStrList,
    );
    async function OnParametersChanged() {
      // The archive does not show this group, so its read is skipped there. Otherwise the second
      // refresh waits for this one.
      if (!own.IsArchive) await GetMyShiftRequests_SentToCol2.source.refresh();
      await GetMyShiftRequests.source.refresh();
    }

    // Takes the fields that both record types share. Status is a function, so that it can serve
    // directly as a slot.
    const row = (request: MyShiftRequestStrRec | MyShiftRequestTotalsRec, status: () => VNode) => (
      <RequestRow
        icon="access_time"
        HasUnreadNotifications={request.HasUnreadNotifications}
        Click={() => raise(props.OnClick_ShiftRequest, request.ShiftRequestId)}
      >
        {{
          title: () => (
            <WB_FormatDateWithTime
              StartDateTime={request.StartDateTime}
              EndDateTime={request.EndDateTime}
              IsTimeOnNewLine
            />
          ),
          status,
        }}
      </RequestRow>
    );
    // IsArchived comes from the view and not from the request, so within one list it is the same
    // for every tag.
    const withTag = (request: MyShiftRequestStrRec) =>
      row(request, () => (
        <WB_ShiftRequestStatusTag
          ShiftRequestStatusId={request.ShiftRequestStatusId}
          ShiftRequestStatusLabel={request.ShiftRequestStatusLabel}
          ShiftRequestStatusCSSClass={request.ShiftRequestStatusCSSClass}
          IsArchived={own.IsArchive}
        />
      ));
    const withCounts = (request: MyShiftRequestTotalsRec) => row(request, () => answerCounts(request));
    // Reading IsArchive inside the render function makes the list switch shape when the input
    // changes. The groups appear in the order of the array.
    return () =>
      own.IsArchive ? (
        <RequestList
          groups={[group(GetMyShiftRequests, withTag)]}
          emptyTitle="Je archief is leeg"
          emptyText="Is een dienst voorbij, dan vind je het verzoek hier terug."
        />
      ) : (
        <RequestList
          groups={[
            group(GetMyShiftRequests_SentToCol2, withCounts, 'Bij je collega’s'),
            group(GetMyShiftRequests, withTag, 'Ingediend of afgerond'),
          ]}
          emptyTitle="Geen lopende verzoeken"
          emptyText="Kun je een dienst niet werken? Vraag dan bij Planning om een overname."
        />
      );
  },
});

/**
 * The role and label let a screen reader announce one sentence instead of loose icons and digits:
 * with 2 accepted and 3 pending it is "2 beschikbaar, 3 nog niet gereageerd".
 */
const answerCounts = ({ CountUsersAccepted, CountUsersPending }: MyShiftRequestTotalsRec) => (
  <span
    class="answer-counts"
    role="img"
    aria-label={`${CountUsersAccepted} beschikbaar, ${CountUsersPending} nog niet gereageerd`}
  >
    <span class="answer-accepted">
      <Icon name={answerIcons.accepted} size={20} />
      {CountUsersAccepted}
    </span>
    <span class="answer-pending">
      <Icon name={answerIcons.pending} size={20} />
      {CountUsersPending}
    </span>
  </span>
);
