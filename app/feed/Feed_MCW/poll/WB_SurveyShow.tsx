import { defineComponent } from 'vue';
import { SurveySimplified_QuestionAndUserStatusRec } from '#app/feed/Survey_MCS/records';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import './poll.css';
import * as server from './serverActions';

/** A poll in the feed: its question, and the way to the answer. */
export const WB_SurveyShow = defineComponent({
  name: 'WB_SurveyShow',
  props: {
    ...inputs({
      PostId: longInteger,
      /** What came along with the post; it shows until the server has answered. */
      Known: SurveySimplified_QuestionAndUserStatusRec,
    }),
    GoToDetail: event(),
  },
  setup(props) {
    const fetch = (): unknown => GetSurveyQuestionAndStatus.refresh().catch(unlessUnreachable);
    const { own, raise } = useBlock(props, { OnInitialize: fetch, OnParametersChanged: fetch });
    const GetSurveyQuestionAndStatus = useSource(
      server.GetSurveyQuestionAndStatus.outputs(),
      () => server.GetSurveyQuestionAndStatus({ PostId: own.PostId }),
      { onDemand: true },
    );
    return () => {
      // also a poll that has been deleted keeps its question, until the feed loses the card
      const fetched = GetSurveyQuestionAndStatus.data.QuestionAndStatus;
      const { Question, HasUserAnswered } = fetched.Question ? fetched : own.Known;
      return (
        <div class="poll">
          <h2 class="feed-post-title">{Question}</h2>
          <Button kind="secondary" onClick={() => raise(props.GoToDetail)}>
            {() => (HasUserAnswered ? 'Bekijk je antwoord' : 'Geef je antwoord')}
          </Button>
        </div>
      );
    };
  },
});
