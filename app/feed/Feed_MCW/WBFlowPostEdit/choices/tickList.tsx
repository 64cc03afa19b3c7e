// A list from the server in which the writer searches and ticks: channels, departments, stores.
import { ref } from 'vue';
import { searchRows } from '#app/feed/Feed_MCS/audience';
import { JS_ToggleElementDisplayOnFocusOrBlur } from '#app/libraries/DOvuri_Lib/pageElements';
import { SourceView } from '#app/look/SourceView';
import { boolean, text } from '#app/platform';
import { event, inputs, useSource } from '#app/platform/blocks/blocks';
import { SearchMultiSelectItemRec } from '../../records';
import { SearchMultiSelect } from './SearchMultiSelect';

/** What every choice with a list gets from the editor. */
export const choiceProps = {
  ...inputs({
    /** Rises when the choice is to be handed over. */
    CallSelectChannels: boolean,
    ButtonId: text,
  }),
  ToggleLoading: event<[IsLoading: boolean]>(),
};

export interface TickList<Row> {
  fetch(): Promise<Row[]>;
  prompt: string;
  emptyTitle: string;
  itemOf(row: Row): Pick<SearchMultiSelectItemRec, 'Id' | 'Title'> & Partial<SearchMultiSelectItemRec>;
  /** The texts in which a search looks. */
  namesOf(row: Row): string[];
  /** What carries the row's tick. */
  tickOf(row: Row): { IsSelected: boolean };
}
export interface Choice {
  ButtonId: string;
  /** Lifts the editor's veil. */
  loaded(): Promise<void>;
  onDemand?: boolean;
}

/** A failure ends the loading too, and then goes on. */
export const endingOnFailure = <T,>(answer: Promise<T>, loaded: Choice['loaded']): Promise<T> =>
  answer.catch(async (error) => {
    await loaded();
    throw error;
  });

export function useTickList<Row extends { Show: boolean }>(
  { fetch, prompt, emptyTitle, itemOf, namesOf, tickOf }: TickList<Row>,
  { ButtonId, loaded, onDemand }: Choice,
) {
  const SearchKeyword = ref('');
  const source = useSource<Row[]>([], () => endingOnFailure(fetch(), loaded), { after, onDemand });

  function after() {
    Handler_Search(SearchKeyword.value);
    return loaded();
  }
  function Handler_Search(keyword: string) {
    SearchKeyword.value = keyword;
    source.data = searchRows(source.data, keyword, namesOf);
  }
  function Handler_Select(RowNum: number) {
    const tick = tickOf(source.data[RowNum]);
    tick.IsSelected = !tick.IsSelected;
  }
  const Handler_Input = (IsFocus: boolean) =>
    JS_ToggleElementDisplayOnFocusOrBlur({ IsFocus, WidgetId: ButtonId });

  const items = () =>
    source.data.map((row) =>
      SearchMultiSelectItemRec({ ...itemOf(row), IsSelected: tickOf(row).IsSelected, IsShow: row.Show }),
    );
  return {
    refresh: source.refresh,
    hasFailed: () => !!source.error,
    isFetched: () => source.isFetched,
    offers: (Id: number) => source.data.some((row) => itemOf(row).Id === Id),
    /** Also those that the search hides. */
    ticked: () => source.data.filter((row) => tickOf(row).IsSelected),
    view: () => (
      <SourceView source={source} isEmpty={source.data.length === 0} emptyTitle={emptyTitle}>
        {() => (
          <SearchMultiSelect
            PromptText={prompt}
            SearchKeyword={SearchKeyword.value}
            SearchMultiSelectItemList={items()}
            OnChange_Search={Handler_Search}
            OnClick_Item={Handler_Select}
            OnFocus_Input={() => Handler_Input(true)}
            OnBlur_Input={() => Handler_Input(false)}
          />
        )}
      </SourceView>
    ),
  };
}
