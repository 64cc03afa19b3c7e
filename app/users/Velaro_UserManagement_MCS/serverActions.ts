import { boolean, outcome, serverModule } from '#app/platform';
import { LocalDoNotDisturbFeatureCodesRec, LocalUser_KOVARec } from './records';

const action = serverModule('Velaro_UserManagement_MCS', 10);

export const SyncUserData = action(
  'SyncUserData',
  '0NueOOYAwChFs0vZu2ts2w',
  {},
  { LocalUser_KOVA: LocalUser_KOVARec },
);
export const Sync_DoNotDisturbFeatureCodes = action(
  'Sync_DoNotDisturbFeatureCodes',
  'k8mdr8Ql3X7Euon4UwPFvg',
  {},
  { LocalDoNotDisturbFeatureCodes: LocalDoNotDisturbFeatureCodesRec },
);
export const Wrapper_AcceptConsentByUserAndVersion = action(
  'Wrapper_AcceptConsentByUserAndVersion',
  'lKSDZX08PN6Tees6YBkvZQ',
  {},
  outcome,
);
export const Wrapper_SetOnboardingDone = action(
  'Wrapper_SetOnboardingDone',
  '7RbH3ksn3wlO_aS_JofB0g',
  {},
  outcome,
);
export const Wrapper_SetPhoneNumberVisible = action(
  'Wrapper_SetPhoneNumberVisible',
  'whxFRLqG8g68F2ITPkXKnQ',
  { IsPhoneNumberVisible: boolean },
  outcome,
);
