import { defineComponent } from 'vue';
import { WB_DisplayUsersAnswers } from '#app/planning/Planning_MCW/takeOver/detail/WB_DisplayUsersAnswers';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { navigateBack } from '#app/platform/screens/navigation';
import { Sync_ConversationCounter } from '../background/counters';
import { PlanningScreen } from '../PlanningFlow/PlanningScreen';
import { returnTo } from '../PlanningFlow/ways';

export const ShiftRequestUserList = defineComponent({
  name: 'ShiftRequestUserList',
  props: inputs({ ShiftRequestId: longInteger }),
  setup(props) {
    const { alive } = useBlock(props);
    async function Handler_BackButtonPress() {
      // opened by its address, there is no screen before it
      if (!history.state?.back) return returnTo('');
      await Sync_ConversationCounter();
      if (alive()) navigateBack();
    }
    return () => (
      <PlanningScreen title="Reacties" Back={Handler_BackButtonPress}>
        {() => <WB_DisplayUsersAnswers ShiftRequestId={props.ShiftRequestId} />}
      </PlanningScreen>
    );
  },
});
