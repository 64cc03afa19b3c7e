import { localTable } from '#app/platform/store/store';
import { LocalDoNotDisturbFeatureCodesRec, LocalUser_KOVARec } from './records';

export const LocalUser_KOVA = localTable('LocalUser_KOVA', LocalUser_KOVARec);
export const LocalDoNotDisturbFeatureCodes = localTable(
  'LocalDoNotDisturbFeatureCodes',
  LocalDoNotDisturbFeatureCodesRec,
  { numbered: true },
);
