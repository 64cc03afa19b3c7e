import { defineComponent } from 'vue';
import { WB_NotificationList } from '#app/libraries/DOvuri_Pat/WB_NotificationList';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { planningModuleTypeIdList } from '#app/planning/Planning_MCW/moduleTypes';
import { CONST_NumberRecordsPerPageNotificationList } from '../constants';
import { PlanningScreen } from './PlanningScreen';
import { toOverview } from './ways';

/** Also those of a function that this store has switched off: they may be about another store. */
export const PlanningNotificationList = defineComponent({
  name: 'PlanningNotificationList',
  setup() {
    const content = () => (
      <WB_NotificationList
        NumberRecords={CONST_NumberRecordsPerPageNotificationList()}
        ModuleTypeIdList={planningModuleTypeIdList}
      />
    );
    return () => (
      <PlanningScreen title="Meldingen" closes Back={toOverview}>
        {() => <WB_Section HasMarginTop={false}>{{ content }}</WB_Section>}
      </PlanningScreen>
    );
  },
});
