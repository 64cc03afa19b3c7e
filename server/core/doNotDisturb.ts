// Which alerts people want. Features send somebody who is not to be disturbed a silent push.

import { now, nullDateTime } from '#app/platform';
import { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { LocalDoNotDisturbFeatureCodesRec } from '#app/users/Velaro_UserManagement_MCS/records';
import { table } from './database';

export const UserFeatureSetting = table('UserFeatureSetting', UserFeatureSettingRec, {
  key: ['UserId', 'FeatureCode'],
});

/** Codes of the features whose alerts can be muted. */
export const featureCodes = LocalDoNotDisturbFeatureCodesRec();

/** Muted for good, or for a time that is not over. */
export const isInForce = ({ IsNotToBeDisturbed, ToDateTimeUTC }: UserFeatureSettingRec): boolean =>
  IsNotToBeDisturbed && (ToDateTimeUTC === nullDateTime || now() < ToDateTimeUTC);

/** Those of the users who want no alerts of this feature now. */
export async function notToBeDisturbed(
  userIds: readonly number[],
  featureCode: string,
): Promise<Set<number>> {
  const settings = await UserFeatureSetting.rows((q) =>
    q.where('UserId', 'in', userIds).where('FeatureCode', 'in', [featureCode, featureCodes.ALL_FeatureCode]),
  );
  return new Set(settings.filter(isInForce).map((setting) => setting.UserId));
}
