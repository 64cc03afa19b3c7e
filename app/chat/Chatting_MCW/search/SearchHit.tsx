/*
 * Draws one search hit as a list row with sender, time and message. The message is split around
 * the term, ignoring case, with the term's special signs escaped; the capturing group keeps the
 * term among the pieces. "De kast" with "kast" gives "De ", "kast" and "". Pieces are rendered as
 * text, so typed tags show literally.
 */
import type { FunctionalComponent } from 'vue';
import { Format_MessageDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { WB_ListItemContentRow } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow';
import { Avatar } from '#app/look/Avatar';
import type { ConversationMessageSearch_DisplayRec } from '../records';

/** Every second piece of the split text is the term. */
const marked = (text: string, term: string) =>
  text
    .split(new RegExp(`(${term.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'i'))
    .map((piece, i) => (i % 2 ? <mark>{piece}</mark> : piece));

/** A found message, whole, with the term marked in it. */
export const SearchHit: FunctionalComponent<{ hit: ConversationMessageSearch_DisplayRec; term: string }> = ({
  hit,
  term,
}) => (
  <WB_ListItemContentRow class="search-conversation-list-item">
    {{
      left: () => <Avatar Name={hit.Name} Image={hit.BinaryData} />,
      title: () => [
        <span class="search-conversation-title trunc-text">{hit.Name}</span>,
        <time class="search-conversation-badge xs text2">{Format_MessageDateTime(hit.CreatedOn)}</time>,
      ],
      content: () => (
        <p class="search-converstion-content wrap-text" dir="auto">
          {marked(hit.Message, term)}
        </p>
      ),
    }}
  </WB_ListItemContentRow>
);
// Declares both as props; other attributes fall through to the row.
SearchHit.props = ['hit', 'term'];
