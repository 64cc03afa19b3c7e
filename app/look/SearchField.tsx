import type { FunctionalComponent, InputHTMLAttributes } from 'vue';
import { Icon } from '../platform/blocks/Icon';

/** `<SearchField label="Zoek op naam" {...bound(SearchKeyword, OnChange)} />`: all but the label is the input's. */
export const SearchField: FunctionalComponent<{ label: string } & InputHTMLAttributes> = (
  { label },
  { attrs },
) => (
  <label class="search">
    <Icon name="search" />
    <input type="search" aria-label={label} placeholder={label} {...attrs} />
  </label>
);
SearchField.props = ['label'];
SearchField.inheritAttrs = false;
