/*
 * Lists the active conversations of one store from the phone, under a search field, with more rows
 * as the user scrolls. New parameters, typing and scrolling all end in a refresh of
 * `GetLocalConversations`, whose reader takes the keyword and `MaxRecords` as they are then. Its
 * answer holds the rows, the keyword they were found with and whether anything has ever come; from
 * these `list` chooses between failure, waiting, emptiness and rows. The first fetch also closes
 * the timing that was opened during setup.
 */
import { computed, defineComponent, ref } from 'vue';
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { WB_Content_Wrapper } from '#app/libraries/DOvuri_Pat/WB_Content_Wrapper';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { SearchField } from '#app/look/SearchField';
import { EmptyState, FailedRow, SkeletonRows } from '#app/look/SourceView';
import { Applications, FlowType, GlobalType } from '#app/monitoring/VO_KT_Customer_Data/staticLists';
import { CloseTransaction, OpenTransaction } from '#app/monitoring/VO_KT_Logs_BL/transactions';
import { boolean, currentUserId, integer, isNullDateTime, longInteger } from '#app/platform';
import { event, inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { ScrollEnd } from '#app/platform/blocks/ScrollEnd';
import { queryOver } from '#app/platform/store/store';
import { LastSynchronisationDateTime_Get } from '#app/sync/Velaro_MSync/markers';
import { SyncSource } from '#app/sync/Velaro_MSync/staticLists';
import { LocalConversationRec } from '../../Chatting_MCS/records';
import { LocalConversation } from '../../Chatting_MCS/tables';
import { ConversationRow } from './ConversationRow';
import './list.css';
import * as timing from './timing';

const IncrementRecords = 20;

/** The user's conversations in a store as the phone holds them, newest first, under a search by name. */
export const WB_ConversationList = defineComponent({
  name: 'WB_ConversationList',
  props: {
    /** Any other number in `Refresh` reads the list again. */
    ...inputs({
      StoreId: longInteger,
      ResetSearchKeyword: boolean,
      Refresh: integer,
      /** The server could not be asked for them. */
      HasFailed: boolean,
    }),
    SearchKeywordChange: event<[IsFilled: boolean]>(),
    ConversationSelected: event<[LocalConversationId: number]>(),
    Retry: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnParametersChanged });
    const SearchKeyword = ref('');
    // Opened before the source is made, so that the measured time includes the first read.
    const OpenTransactionTimestamp_OnAfterFetch = OpenTransaction();
    let IsFirstLoad = true;
    let MaxRecords = IncrementRecords;
    const GetLocalConversations = useSource({ rows: [], keyword: '', haveCome: false }, readConversations, {
      after: OnAfterFetch_GetLocalConversations,
    });
    /** A row that has not changed stays the same record, and so is not drawn again. */
    const conversations = computed<LocalConversationRec[]>((former = []) => {
      // Rows are matched by Id and not by place. When a new message lifts one conversation to the
      // top, the others move down but keep their former records.
      const known = new Map(former.map((row) => [row.Id, row]));
      return plain(GetLocalConversations.data).rows.map((row) => {
        const before = known.get(row.Id);
        return before && LocalConversationRec.equal(before, row) ? before : row;
      });
    });

    async function readConversations() {
      // Spaces alone count as no search. The keyword is returned with the rows, so the text for an
      // empty result belongs to the search that gave it and not to what has been typed since.
      const keyword = SearchKeyword.value.trim();
      const named = keyword ? await idsNamed(keyword, own.StoreId) : [];
      const rows = await LocalConversation.rows((q) =>
        q
          .where('StoreId', '=', own.StoreId)
          .where('IsActive', '=', true)
          .$if(keyword !== '', (found) => found.where('Id', 'in', named))
          .orderBy('LastMessageDateTime', 'desc')
          .limit(MaxRecords),
      );
      // The markers are read only when there are no rows and no keyword. A search without a hit
      // counts as having come, and so ends in "Niets gevonden" instead of placeholder rows.
      return { rows, keyword, haveCome: rows.length > 0 || keyword !== '' || (await haveEverCome()) };
    }
    function OnAfterFetch_GetLocalConversations() {
      // Later refreshes pass through here too, but the transaction is closed once. The flag is
      // lowered only at the end, because the timing data still reports it.
      if (!IsFirstLoad) return;
      CloseTransaction({
        StartInMillis: OpenTransactionTimestamp_OnAfterFetch,
        GlobalTypeId: GlobalType.conversationList,
        Action: 'WB_ConversationList',
        ExternalApp: Applications.velaro,
        Message: '',
        FlowTypeId: FlowType.conversationList,
        AuxJSON: timing.WB_ConversationList({
          UserId: currentUserId(),
          StoreId: own.StoreId,
          AmountConversations: conversations.value.length,
          IsFirstLoad,
          IsOnParametersChanged: false,
        }),
      });
      IsFirstLoad = false;
    }
    async function OnParametersChanged() {
      // Without a reset the keyword and the number of rows scrolled to survive a change of
      // parameters.
      if (!own.ResetSearchKeyword) return GetLocalConversations.refresh();
      SearchKeyword.value = '';
      await OnChange_SearchKeyword();
    }
    async function OnChange_SearchKeyword() {
      // Another search starts again at one page of 20, however far the former list had been
      // scrolled.
      MaxRecords = IncrementRecords;
      await raise(props.SearchKeywordChange, SearchKeyword.value !== '');
      await GetLocalConversations.refresh();
    }
    async function OnScrollEnding() {
      // Fewer rows than the limit means the phone has no more: 13 shown of 20 asked reads nothing.
      // With 20 shown the limit becomes 40, and the list is read again from the top and not just
      // its next part.
      if (conversations.value.length < MaxRecords) return;
      MaxRecords += IncrementRecords;
      await GetLocalConversations.refresh();
    }
    const OnClick_Conversation = (id: number) => raise(props.ConversationSelected, id);

    function list() {
      const { isFetched, error, data, refresh } = GetLocalConversations;
      const rows = conversations.value;
      // An error takes the place of the list only before the first successful fetch; after that
      // the rows already read stay on screen.
      if (!isFetched && error) return <FailedRow retry={refresh} error={error} />;
      // Here the server was not reached, so trying again is left to the parent, while the retry
      // above repeats the read on the phone. It gives way as soon as anything has ever come, so
      // stored conversations stay visible without a connection.
      if (isFetched && !data.haveCome && own.HasFailed) return <FailedRow retry={() => raise(props.Retry)} />;
      if (!isFetched) return <WB_LoaderPageOverlay />;
      // The read succeeded but no sync has finished yet, so rows may still arrive and the list
      // must not be called empty.
      if (!data.haveCome) return <SkeletonRows />;
      if (rows.length === 0) return data.keyword ? nothingFound() : nothingYet();
      return (
        <div class="section margin-top0">
          {rows.map((row) => (
            <ConversationRow key={row.Id} conversation={row} Click={OnClick_Conversation} />
          ))}
          <ScrollEnd key={`after ${rows.length}`} Reached={OnScrollEnding} />
        </div>
      );
    }
    const search = () => (
      <SearchField
        id="Input_SearchKeyword"
        label="Zoek op naam"
        maxlength={50}
        {...bound(SearchKeyword, OnChange_SearchKeyword)}
      />
    );
    return () => (
      <div class="conversation-list">
        <WB_Content_Wrapper UseBottomLine={false} MinHeight="76px">
          {{ content: search }}
        </WB_Content_Wrapper>
        {list()}
      </div>
    );
  },
});

/** The names are compared here: the store knows capitals of the plain letters only, and no accents. */
async function idsNamed(Keyword: string, StoreId: number): Promise<number[]> {
  // Reads the names of all conversations of the store, inactive ones included and without a limit;
  // the query that uses these ids applies both.
  const names = await queryOver({ LocalConversation })
    .selectFrom('LocalConversation')
    .where('StoreId', '=', StoreId)
    .select(['Id', 'Name'])
    .execute();
  // `flatMap` filters and maps in one pass: a match leaves its id, and the empty array of a miss
  // disappears.
  return names.flatMap(({ Id, Name: Text }) => (Filter_ConditionFormat({ Text, Keyword }) ? Id : []));
}

/** A new phone knows nothing yet, which is something else than an empty list. */
async function haveEverCome(): Promise<boolean> {
  // One of the two markers with a moment is enough to know that something has been synced.
  const synced = [SyncSource.chatConversationHeaders, SyncSource.chatMeta].map(
    LastSynchronisationDateTime_Get,
  );
  return (await Promise.all(synced)).some((moment) => !isNullDateTime(moment));
}

const nothingYet = () => (
  <EmptyState
    title="Dit schap is leeg"
    text="Zodra je een gesprek start met je collega komt deze hier tevoorschijn"
  />
);
const nothingFound = () => <EmptyState title="Niets gevonden" text="Probeer op iets anders te zoeken" />;
