/*
 * Shows rows that can be ticked, with a search field when the list is long enough. It neither
 * filters nor ticks: a keyword or a click goes to the host as an event, and the host answers with
 * a list in which `IsShow` and `IsSelected` have changed.
 */
import { defineComponent, toRef } from 'vue';
import { SearchField } from '#app/look/SearchField';
import { EmptyState } from '#app/look/SourceView';
import { list, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { SearchMultiSelectItemRec } from '../../records';
import { TickRow } from './TickRow';

/** So few rows are found at a glance. */
const mostWithoutSearch = 3;

/** A search field above rows to tick. Its host searches and ticks; a row is known by its place in the whole list. */
export const SearchMultiSelect = defineComponent({
  name: 'SearchMultiSelect',
  props: {
    ...inputs({
      PromptText: text,
      SearchKeyword: text,
      SearchMultiSelectItemList: list(SearchMultiSelectItemRec),
    }),
    OnChange_Search: event<[SearchKeyword: string]>(),
    OnClick_Item: event<[RowNum: number]>(),
    OnFocus_Input: event(),
    OnBlur_Input: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const row = (
      { Id, Title, Description, Avatar, IsSelected }: SearchMultiSelectItemRec,
      RowNum: number,
    ) => (
      <TickRow
        key={Id}
        title={Title}
        description={Description}
        picture={Avatar}
        isTicked={IsSelected}
        onTick={() => raise(props.OnClick_Item, RowNum)}
      />
    );
    return () => {
      const items = props.SearchMultiSelectItemList;
      // The hidden rows drop out while the others keep their number. With `IsShow` true, false,
      // true the rows are 0 and 2; filtering first would make them 0 and 1, and the host would
      // tick the wrong item.
      const rows = items.flatMap((item, RowNum) => (item.IsShow ? row(item, RowNum) : []));
      // The whole list is counted, not the rows on show: four items bring the field, three do not.
      // A keyword keeps it there in any case, so that it can still be cleared.
      return (
        <div>
          {(items.length > mostWithoutSearch || own.SearchKeyword) && (
            <SearchField
              label={props.PromptText}
              name="Input_SearchKeyword"
              maxlength={50}
              onFocus={() => raise(props.OnFocus_Input)}
              onBlur={() => raise(props.OnBlur_Input)}
              {...bound(toRef(own, 'SearchKeyword'), (keyword) => raise(props.OnChange_Search, keyword))}
            />
          )}
          {rows.length ? <div class="section">{rows}</div> : <EmptyState title="Niets gevonden" />}
        </div>
      );
    };
  },
});
