import { LocalUserStoreFeedFeaturesRec } from '#app/feed/Feed_MCS/records';
import { GeneralConfigurationListStrRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalUserStorePlanningFeaturesRec } from '#app/planning/Planning_MCS/records';
import { dateTime, list, longInteger, serverModule } from '#app/platform';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';

const action = serverModule('Velaro_MSync', 15);

/** The general settings that changed since a sync; all of them for the null date. */
export const GeneralConfiguration_GetAll = action(
  'GeneralConfiguration_GetAll',
  'Pc_BPRMbf8bfw24poAoujg',
  { LastSynchronizationDateTime: dateTime },
  { GeneralConfigurationStrList: list(GeneralConfigurationListStrRec) },
);

const planningFeatures = { UserStorePlanningFeaturess: list(LocalUserStorePlanningFeaturesRec) };

export const SyncWrapper_PlanningFeatures = action(
  'SyncWrapper_PlanningFeatures',
  '43WgpwD0BOCYqhegx3vCpw',
  {},
  planningFeatures,
);
/** The user's stores with what each offers; the server works with the given store from then on. */
export const SyncWrapper_UserStore = action(
  'SyncWrapper_UserStore',
  'R7G3k8RPtWKj4wjOfPJagw',
  { StoreinSession: longInteger },
  {
    LocalUserStores: list(LocalUserStoreRec),
    UserStoreFeedFeatures: list(LocalUserStoreFeedFeaturesRec),
    ...planningFeatures,
  },
  { alsoAt: ['screenservices/Velaro/ActionSyncWrapper_UserStore'] },
);
