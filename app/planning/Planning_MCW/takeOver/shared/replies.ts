// What the blocks around the count of replies hand through to it.

import type { ExtractPropTypes } from 'vue';
import { integer, longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';

/**
 * A block spreads these into its own props, so that repliesOf can pick them out again.
 */
export const replyProps = {
  ...inputs({ ShiftRequestId: longInteger, Refresh: integer }),
  Event_SeeAllUserAnswers: event<[ShiftRequestId: number]>(),
  Event_NumberAvailable: event<[Event_ShiftRequestAvailable: number]>(),
};

/**
 * Call it while drawing: the result is a plain object that does not follow later changes of the
 * props.
 */
export function repliesOf(props: Readonly<ExtractPropTypes<typeof replyProps>>) {
  const { ShiftRequestId, Refresh, Event_SeeAllUserAnswers, Event_NumberAvailable } = props;
  // Other props of the block stay behind.
  return { ShiftRequestId, Refresh, Event_SeeAllUserAnswers, Event_NumberAvailable };
}
