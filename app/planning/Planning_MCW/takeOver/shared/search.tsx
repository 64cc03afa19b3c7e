/*
 * Draws the keyword field for lists and tests whether a person fits a keyword. The field writes
 * what is typed into the caller's ref, after which the optional callback can fetch again. Lists
 * that are filtered in the page can use the test instead.
 */
import type { Ref } from 'vue';
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { SearchField } from '#app/look/SearchField';
import { bound } from '#app/platform/blocks/bound';
import { CONST_GetSearchBarSize } from '../../constants';
import type { UserDisplayStrRec } from '../../records';
import { WB_Content_Wrapper } from '../../shared/WB_Content_Wrapper';
import '../takeOver.css';

/** The search above a list of requests or people. */
export const keywordField = (label: string, SearchKeyword: Ref<string>, changed?: () => unknown) => (
  <WB_Content_Wrapper UseBottomLine={false} MinHeight={CONST_GetSearchBarSize()}>
    {{ content: () => <SearchField label={label} maxlength={50} {...bound(SearchKeyword, changed)} /> }}
  </WB_Content_Wrapper>
);

export const personSearch = 'Zoek op naam of afdeling';

/**
 * One fitting text is enough, and name and department are tested apart, not as one joined text.
 */
export const matches = ({ UserName, Department }: UserDisplayStrRec, keyword: string): boolean =>
  [UserName, Department].some((Text) => Filter_ConditionFormat({ Text, Keyword: keyword }));
