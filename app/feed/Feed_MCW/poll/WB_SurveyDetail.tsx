/*
 * Fetches a poll, draws its options as radio buttons and sends the one that was chosen. The tap is
 * kept apart from the fetched data, and chooseOption puts the two together into the options to
 * draw and the id to send. Once a fetched option is selected, the poll counts as answered and the
 * form is locked. An accepted answer is written into the fetched data and into the feed's lists,
 * after which the poll is fetched again.
 */
import { computed, defineComponent, ref } from 'vue';
import { chooseOption } from '#app/feed/Survey_MCS/options';
import type { OptionUserStrRec } from '#app/feed/Survey_MCS/records';
import { isAccepted, tellFailure, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { WB_RadioButton } from '#app/libraries/DOvuri_Pat/WB_RadioButton';
import { Button } from '#app/look/Button';
import { SourceView } from '#app/look/SourceView';
import { boolean, longInteger, startingAt } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { changePost } from '../list/memory';
import { Survey_ConvertNumberToLetter } from '../texts';
import './poll.css';
import * as server from './serverActions';

/** A poll on the page of its post. Everybody answers once. */
export const WB_SurveyDetail = defineComponent({
  name: 'WB_SurveyDetail',
  props: inputs({ PostId: longInteger, IsOnline: startingAt(boolean, true) }),
  setup(props) {
    const { own } = useBlock(props);
    const GetSurvey = useSource(server.GetSurvey.outputs(), () => server.GetSurvey({ PostId: own.PostId }), {
      live: true,
    });
    const poll = computed(() => GetSurvey.data.QuestionAndOptions);
    // This looks at the fetched options and not at those of choice, so a tap that has not been
    // sent does not lock the form.
    const UserHasAnswered = computed(() => poll.value.OptionsList.some(({ IsSelected }) => IsSelected));
    /** The `Order` of the option that was tapped last; it outlives a lost network. */
    const tapped = ref(0);
    // Computed from both sources: when a refresh brings another OptionsList, the same tap is
    // applied to it again.
    const choice = computed(() => chooseOption(poll.value.OptionsList, tapped.value));

    function OnChange_Option(RowIdentifier: number) {
      tapped.value = RowIdentifier;
    }
    async function OnClick_Send() {
      // Both are taken before the first await, so a tap or a refresh during the request cannot
      // change which options are stored as the answer.
      const { SurveyOptions, SelectedOption } = choice.value;
      try {
        const answer = await server.Survey_SubmitAnswerByPostId({
          PostId: own.PostId,
          QuestionId: poll.value.Question.QuestionId,
          SelectedOptionId: SelectedOption,
        });
        if (isAccepted(answer)) {
          // UserHasAnswered depends on this list and is computed anew at once, without waiting for
          // the refresh below. If that refresh does not reach the server, these options stay on
          // screen.
          poll.value.OptionsList = SurveyOptions;
          // the news asks no more, also when the reader has gone back to it already
          changePost(own.PostId, (post) => ({
            ...post,
            Post_Poll: { ...post.Post_Poll, HasUserAnswered: true },
          }));
        }
        // also after a refusal: an earlier answer stands, and its reply may have got lost
        await GetSurvey.refresh().catch(unlessUnreachable);
      } catch (error) {
        // A failure of the sending ends here, and so does one of the refresh that its own catch
        // does not absorb.
        await tellFailure('WB_SurveyDetail.OnClick_Send', error);
      }
    }

    // The letter follows the place in the list, with i = 0 giving number 1, while a tap reports
    // Order. The two need not be equal, so neither can stand in for the other.
    const option = ({ OptionId, Option, Order, IsSelected }: OptionUserStrRec, i: number) => (
      // biome-ignore lint/a11y/noLabelWithoutControl: its control is the radio button
      <label key={OptionId} class={['poll-option', IsSelected && 'chosen']}>
        <WB_RadioButton Label={Option} IsSelected={IsSelected} RowIdentifier={Order} Click={OnChange_Option}>
          {{ content: () => Survey_ConvertNumberToLetter(i + 1) }}
        </WB_RadioButton>
        <span>{Option}</span>
        {IsSelected && <Icon name="check" />}
      </label>
    );
    // An answered poll draws the fetched options, so an old tap has no effect on it; before that
    // the options come from choice. A SelectedOption of 0 keeps the button disabled, as do a lost
    // network and an earlier answer.
    function form() {
      const isAnswered = UserHasAnswered.value;
      const { SurveyOptions, SelectedOption } = choice.value;
      return (
        <div class="poll">
          <fieldset disabled={isAnswered}>
            <legend>
              <h2 class="feed-post-title">{poll.value.Question.Title}</h2>
            </legend>
            {(isAnswered ? poll.value.OptionsList : SurveyOptions).map(option)}
          </fieldset>
          <Button disabled={isAnswered || !SelectedOption || !own.IsOnline} onClick={OnClick_Send}>
            {() => (isAnswered ? 'Antwoord verstuurd' : 'Verstuur je antwoord')}
          </Button>
          <p class="poll-note" role="status">
            <Icon name={isAnswered ? 'check_circle' : 'info'} size={18} />
            {isAnswered ? 'Je hebt geantwoord. Bedankt!' : 'Je kunt je antwoord later niet wijzigen.'}
          </p>
        </div>
      );
    }
    return () => <SourceView source={GetSurvey}>{form}</SourceView>;
  },
});
