/*
 * Builds tab components that differ in their name, their empty texts and their groups of requests.
 * Typing writes the keyword and then fetches every group again; another StoreId from the host does
 * the same. The caller's useGroups runs once in setup and gets a function for the present wish and
 * a way to draw rows.
 */
import type { VNode } from 'vue';
import { defineComponent, ref } from 'vue';
import { longInteger } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { WB_FormatDateWithTime } from '../../dates/WB_FormatDateWithTime';
import { type Group, RequestList } from '../../lists/RequestList';
import { RequestRow } from '../../lists/RequestRow';
import type { ShiftRequestStrRec } from '../../records';
import { keywordField } from './search';
import { usePhotos } from './usePhotos';

type Wish = { StoreId: number; SearchKeyword: string };
/** Draws a request of somebody else, with what stands at its right. */
type DrawRow = (
  status?: (row: ShiftRequestStrRec) => VNode | undefined,
) => (row: ShiftRequestStrRec) => VNode;

/** A tab with requests of other people, which the server searches by their names. */
export const searchedTab = (
  name: string,
  empty: { emptyTitle: string; emptyText: string },
  useGroups: (wish: () => Wish, row: DrawRow) => Group[],
) =>
  defineComponent({
    name,
    props: { ...inputs({ StoreId: longInteger }), OnClickShiftRequest: event<[ShiftRequestId: number]>() },
    setup(props) {
      // fetchAgain can be named here because function declarations are hoisted; it touches groups
      // only when called, after setup has filled it.
      const { own, raise } = useBlock(props, { OnParametersChanged: fetchAgain });
      const SearchKeyword = ref('');
      const photoOf = usePhotos();
      // Takes the status first and the request later, so that a group can fix its status once and
      // use the result for all its rows.
      const row: DrawRow = (status) => (request) => (
        <RequestRow
          UserName={request.UserName}
          PhotoURL={photoOf(request)}
          HasUnreadNotifications={request.HasUnreadNotifications}
          Click={() => raise(props.OnClickShiftRequest, request.ShiftRequestId)}
        >
          {{
            title: () => request.UserName,
            content: () => shiftOf(request),
            ...slotFor(status?.(request)),
          }}
        </RequestRow>
      );
      // The wish is a function, not a value: a fetch that calls it gets the store and keyword of
      // that moment.
      const groups = useGroups(() => ({ StoreId: own.StoreId, SearchKeyword: SearchKeyword.value }), row);
      /** All at once: one that gets lost must not leave the next as it was. */
      async function fetchAgain() {
        // A group with startAnew begins again with that, another just refreshes. Both are called
        // without their object, so neither may rely on this.
        await Promise.all(groups.map(({ rows }) => (rows.startAnew ?? rows.source.refresh)()));
      }
      return () => (
        <>
          {keywordField('Zoek op naam', SearchKeyword, fetchAgain)}
          <RequestList groups={groups} isSearched={SearchKeyword.value !== ''} {...empty} />
        </>
      );
    },
  });

const shiftOf = ({ StartDateTime, EndDateTime }: ShiftRequestStrRec) => (
  <WB_FormatDateWithTime
    StartDateTime={StartDateTime}
    EndDateTime={EndDateTime}
    IsTimeOnNewLine
    ExtendedClass="shift-request-datetime-list-item"
  />
);

/** A row without a status shows its arrow. */
const slotFor = (status?: VNode) => status && { status: () => status };
