// What phones replace their copies by: the user's stores with what each offers, and the general settings.
import {
  GeneralConfiguration_GetAll,
  SyncWrapper_PlanningFeatures,
  SyncWrapper_UserStore,
} from '#app/sync/Velaro_MSync/serverActions';
import { reachBack } from '../chat/moments';
import { anyone, serve, signedIn } from '../core/actions';
import { feedFeaturesFor } from '../feed/features';
import { settingsSince } from '../libraries/generalSettings';
import { planningFeaturesFor } from '../planning/features';
import { storesOf } from '../users/stores';

// the sign-in screen needs their texts too
serve(GeneralConfiguration_GetAll, anyone, async ({ LastSynchronizationDateTime }) => ({
  GeneralConfigurationStrList: await settingsSince(reachBack(LastSynchronizationDateTime)),
}));

serve(SyncWrapper_PlanningFeatures, signedIn, async (_, { userId }) => ({
  UserStorePlanningFeaturess: await planningFeaturesFor(userId),
}));

serve(SyncWrapper_UserStore, signedIn, async ({ StoreinSession }, caller) => ({
  LocalUserStores: await storesOf(caller, StoreinSession),
  UserStoreFeedFeatures: await feedFeaturesFor(caller.userId),
  UserStorePlanningFeaturess: await planningFeaturesFor(caller.userId),
}));
