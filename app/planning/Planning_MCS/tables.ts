import { localTable } from '#app/platform/store/store';
import { LocalPlanningCountersRec, LocalUserStorePlanningFeaturesRec } from './records';

/** One row a user: the counts of one store. */
export const LocalPlanningCounters = localTable('LocalPlanningCounters', LocalPlanningCountersRec, {
  key: ['UserId'],
});
/** One row a store. */
export const LocalUserStorePlanningFeatures = localTable(
  'LocalUserStorePlanningFeatures',
  LocalUserStorePlanningFeaturesRec,
  { key: ['StoreId'] },
);
