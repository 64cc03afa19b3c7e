/*
 * Counts the answers to a request by status and shows them as one button that leads to all
 * replies. After each read the number of accepted answers goes to the host, which can use it to
 * decide whether the request may move on. When the block goes away it reports 0, so that no old
 * number stays behind.
 */
import { defineComponent } from 'vue';
import { FailedRow } from '#app/look/SourceView';
import { ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { DetailSection } from '../../shared/DetailSection';
import { Replies_GetNumberOfUsers } from '../serverActions';
import { answerIcons } from './answerIcons';
import { replyProps } from './replies';
import '../takeOver.css';

/** How many colleagues gave each answer, and the way to their names. */
export const WB_ShiftRequestShowNumberOfReplies = defineComponent({
  name: 'WB_ShiftRequestShowNumberOfReplies',
  props: replyProps,
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnParametersChanged: (): unknown => GetNumbers.refresh(),
      // it goes when the request can no longer be read
      OnDestroy: (): unknown => raise(props.Event_NumberAvailable, 0),
    });
    const GetNumbers = useSource(Replies_GetNumberOfUsers.outputs(), () => Replies_GetNumberOfUsers(own), {
      after: (): unknown => raise(props.Event_NumberAvailable, numberOf(ShiftRequestUserStatus.accepted)),
      live: true,
    });
    // A status without a row in the list counts as 0, so the server may leave out statuses that
    // nobody chose.
    const numberOf = (answer: number): number =>
      GetNumbers.data.ShiftRequestUserCounterByStatusList.find(
        (one) => one.ShiftRequestUserStatusId === answer,
      )?.NumberOfUsers ?? 0;
    const OnClick_Answered = () => raise(props.Event_SeeAllUserAnswers, own.ShiftRequestId);

    const count = ([answer, icon]: [string, string]) => {
      // The key of the icon doubles as the name of the status, so each key in answerIcons must
      // have a row in ShiftRequestUserStatus; without one the destructuring throws.
      const { Id, DisplayText } = ShiftRequestUserStatus.row(ShiftRequestUserStatus.idOf(answer))!;
      return (
        <span key={answer}>
          <b class={`answer-${answer}`}>
            <Icon name={icon} size={22} />
            {GetNumbers.isFetched ? numberOf(Id) : '–'}
          </b>{' '}
          <span class="take-over-note">{DisplayText}</span>{' '}
        </span>
      );
    };
    // Until the first read is in, the counts show a dash, to keep "not known yet" apart from a
    // real 0. An error replaces the whole button with a row to try again.
    const replies = () =>
      GetNumbers.error ? (
        <FailedRow retry={GetNumbers.refresh} error={GetNumbers.error} />
      ) : (
        <button type="button" class="replies" onClick={OnClick_Answered}>
          {Object.entries(answerIcons).map(count)}
          <span class="load-more">Alle reacties bekijken</span>
        </button>
      );
    return () => <DetailSection title="Reacties van collega’s">{replies}</DetailSection>;
  },
});
