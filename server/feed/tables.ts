// What the server keeps of the feed.
import { StoreFeedSettingHistoryRec, StoreFeedSettingRec } from '#app/feed/Feed_MCS/serverRecords';
import { table } from '../core/database';

export const StoreFeedSetting = table('StoreFeedSetting', StoreFeedSettingRec, {
  numbered: true,
  indexes: [['StoreId']],
});
export const StoreFeedSettingHistory = table('StoreFeedSettingHistory', StoreFeedSettingHistoryRec, {
  numbered: true,
});
