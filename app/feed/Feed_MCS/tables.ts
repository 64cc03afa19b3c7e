import { localTable } from '#app/platform/store/store';
import { LocalUserStoreFeedFeaturesRec } from './records';

/** One row a store. */
export const LocalUserStoreFeedFeatures = localTable(
  'LocalUserStoreFeedFeatures',
  LocalUserStoreFeedFeaturesRec,
  { key: ['StoreId'] },
);
