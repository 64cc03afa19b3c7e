/*
 * Searches one conversation in the local store while the user types. Each keystroke restarts a
 * timer; when it runs out, the source runs its query and the view is drawn from its result. "Load
 * more", new parameters and older messages coming in refresh that same source, with MaxRecords
 * setting how much it asks for.
 */
import { defineComponent, ref } from 'vue';
import { JS_SetFocus } from '#app/libraries/DOvuri_Lib/pageElements';
import { WB_LoadMore } from '#app/libraries/DOvuri_Pat/WB_LoadMore';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { SearchField } from '#app/look/SearchField';
import { SkeletonRows } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { Icon } from '#app/platform/blocks/Icon';
import { useOlderMessages } from '../olderMessages';
import { messagesWith } from './queries';
import { SearchHit } from './SearchHit';
import './search.css';

/**
 * Counted after trimming, so one letter and a space is still too short.
 */
const shortestTerm = 2;
/**
 * In milliseconds, counted from the last keystroke.
 */
const typingPause = 500;
const IncrementRecords = 10;

/** Finds messages among those that the phone holds of one conversation, once the typing pauses. */
export const WB_ConversationSearch = defineComponent({
  name: 'WB_ConversationSearch',
  props: inputs({ LocalConversationId: longInteger }),
  setup(props) {
    const { own, later } = useBlock(props, {
      OnReady: () => JS_SetFocus('Input_SearchKeyword'),
      OnParametersChanged: search,
      OnDestroy: (): unknown => console.debug(`Destroy with timeout ${TimeOut ?? 0}`),
    });
    const SearchKeyword = ref('');
    let TimeOut: ReturnType<typeof later>;
    let MaxRecords = IncrementRecords;
    const GetLocalConversationMessagesByConversationId = useSource(
      { term: '', hits: [], hasMore: false },
      find,
      {
        onDemand: true,
      },
    );

    // Older messages may still be coming to the phone; the source is refreshed for them, and the
    // returned function tells whether more are expected.
    const hasMoreToCome = useOlderMessages(
      own.LocalConversationId,
      GetLocalConversationMessagesByConversationId.refresh,
    );

    async function find() {
      // The term goes back with its hits, so the marking fits what was searched and not what has
      // been typed since.
      const term = SearchKeyword.value.trim();
      if (term.length < shortestTerm) return { term: '', hits: [], hasMore: false };
      // one more tells whether there are more
      const found = await messagesWith(term, own.LocalConversationId, MaxRecords + 1);
      // With MaxRecords 10 it asks for 11, and an eleventh row means more. At 100 it asks for 101,
      // but the query stops at 100, so hasMore becomes false and the button goes.
      return { term, hits: found.slice(0, MaxRecords), hasMore: found.length > MaxRecords };
    }
    async function search() {
      // A new search starts again at ten, however far the previous one was unfolded.
      MaxRecords = IncrementRecords;
      await GetLocalConversationMessagesByConversationId.refresh();
    }
    function Handler_OnChangeSearch() {
      console.debug(`Input press up --BEGIN whit timeout ${TimeOut ?? 0}`);
      if (TimeOut) {
        console.debug('Input press up --enter if');
        clearTimeout(TimeOut);
      }
      TimeOut = later(Handler_OnChangeSearchDelay, typingPause);
      console.debug(`Input press up --END with timeout ${TimeOut}`);
    }
    function Handler_OnChangeSearchDelay() {
      console.debug('ON CHANGE');
      return search();
    }
    function Handler_LoadMore() {
      // The list is fetched again from its start with a higher limit, 10 then 20, so nothing has
      // to be appended.
      MaxRecords += IncrementRecords;
      return GetLocalConversationMessagesByConversationId.refresh();
    }

    function results() {
      const { term, hits, hasMore } = plain(GetLocalConversationMessagesByConversationId.data);
      // An empty term means that no search has run yet or that the text was too short.
      if (!term) return <p class="note">Typ minstens twee tekens om in dit gesprek te zoeken.</p>;
      // No hits is not yet an answer while older messages are still expected.
      if (hits.length === 0 && hasMoreToCome()) return <SkeletonRows />;
      const found = () => [
        hits.map((hit) => <SearchHit hit={hit} term={term} />),
        hasMore && <WB_LoadMore Text="Meer resultaten" LoadMore={Handler_LoadMore} />,
      ];
      return <WB_Section HasMarginTop={false}>{{ content: hits.length ? found : nothingFound }}</WB_Section>;
    }
    return () => (
      <div class="conversation-search">
        <SearchField
          id="Input_SearchKeyword"
          label="Zoek naar een bericht"
          maxlength={50}
          {...bound(SearchKeyword, Handler_OnChangeSearch)}
        />
        {results()}
      </div>
    );
  },
});

const nothingFound = () => (
  <div class="empty" role="status">
    <Icon name="search" size={24} />
    <h2>Geen zoekrultaten</h2>
    <p>Er is geen bericht gevonden met jouw zoekterm</p>
  </div>
);
