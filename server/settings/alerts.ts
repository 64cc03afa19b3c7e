// Users choose which alerts they get, and take a break from all of them.
import { now } from '#app/platform';
import * as actions from '#app/settings/Velaro_UserManagement_MCW/serverActions';
import { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { DoNotDisturbDuration } from '#app/users/DoNotDisturb_CS/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction } from '../core/database';
import { featureCodes, isInForce, UserFeatureSetting } from '../core/doNotDisturb';
import { clearOutOfOffice, type OwnMessage, outOfOfficeOf, setOutOfOffice } from './outOfOffice';

/**
 * Compares with the values of `featureCodes`, not its keys, so a code from a phone must match one
 * of them exactly. Each handler here that changes a mute passes through this check, directly or by
 * way of `snooze`, before it writes.
 */
function mustBeFeature(FeatureCode: string) {
  if (!Object.values(featureCodes).includes(FeatureCode))
    throw new Refusal('Dit soort meldingen bestaat niet.');
}

/** Silences a feature from now on, with a message for colleagues or without; answers the window. */
export async function snooze(
  UserId: number,
  FeatureCode: string,
  durationCode: string,
  message?: OwnMessage,
) {
  mustBeFeature(FeatureCode);
  // The phone sends a code from the static list, never a number of hours, so a length outside the
  // list can't be asked for.
  const duration = DoNotDisturbDuration.rows.find(({ Code }) => Code === durationCode);
  if (!duration) throw new Refusal('Kies hoe lang je niet gestoord wilt worden.');
  // Read once, so the stored window and the answer share one start and the length comes out exact.
  const FromDateTimeUTC = now();
  // Hours become milliseconds: 4 hours add 14,400,000, so a start at 10:00 gives an end at 14:00.
  const ToDateTimeUTC = new Date(Date.parse(FromDateTimeUTC) + duration.Hours * 3_600_000).toISOString();
  // Message and mute are saved together. When `setOutOfOffice` refuses the message, the error
  // leaves the transaction and the feature isn't silenced either.
  await transaction(async (within) => {
    // The message gets the end of the mute as its own end. Snoozing without one removes a message
    // left from an earlier snooze, which could otherwise outlast or contradict the new window.
    if (message) await setOutOfOffice(UserId, message, ToDateTimeUTC, within);
    else await clearOutOfOffice(UserId, within);
    const setting = { UserId, FeatureCode, IsNotToBeDisturbed: true, FromDateTimeUTC, ToDateTimeUTC };
    await UserFeatureSetting.createOrUpdate(setting, within);
  });
  return { SnoozeFromDateTimeUTC: FromDateTimeUTC, SnoozeUntilDateTimeUTC: ToDateTimeUTC };
}

serve(actions.GetAllFeatureSetting, signedIn, async (_, { userId: UserId }) => {
  // A stored window that has passed counts as no mute, because rows that aren't in force drop out
  // here.
  const muted = (await UserFeatureSetting.rows((q) => q.where('UserId', '=', UserId))).filter(isInForce);
  // Always answers a record: a feature without a row in force gets one with only user and code
  // filled in, and the record's defaults for the rest.
  const settingOf = (FeatureCode: string) =>
    muted.find((one) => one.FeatureCode === FeatureCode) ?? UserFeatureSettingRec({ UserId, FeatureCode });
  return {
    UserFeatureSetting_ALL: settingOf(featureCodes.ALL_FeatureCode),
    UserFeatureSetting_Group: settingOf(featureCodes.ConvGroup_FeatureCode),
    UserFeatureSetting_1On1: settingOf(featureCodes.ConvOneOnOne_FeatureCode),
    UserFeatureSetting_Channel: settingOf(featureCodes.ConvChannel_FeatureCode),
    UserFeatureSetting_Planning: settingOf(featureCodes.Planning_FeatureCode),
    UserFeatureSetting_Reaction: settingOf(featureCodes.FeedPostReaction_FeatureCode),
    OutOfOfficeText: await outOfOfficeOf(UserId),
  };
});

serve(
  actions.Wrapper_DoNotDisturb_FeaturePermanentMute,
  signedIn,
  async ({ FeatureCode }, { userId: UserId }) => {
    mustBeFeature(FeatureCode);
    // No times are passed, unlike in `snooze`; the record's defaults fill them in.
    await UserFeatureSetting.createOrUpdate(
      UserFeatureSettingRec({ UserId, FeatureCode, IsNotToBeDisturbed: true }),
    );
    return {};
  },
);

// Removes the mute only. A message for colleagues stays until its own end; the next action takes
// both away.
serve(actions.Wrapper_DoNotDisturb_FeatureUnMute, signedIn, async ({ FeatureCode }, { userId: UserId }) => {
  mustBeFeature(FeatureCode);
  await UserFeatureSetting.delete({ UserId, FeatureCode });
  return {};
});

serve(
  actions.Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice,
  signedIn,
  async ({ FeatureCode }, { userId: UserId }) => {
    mustBeFeature(FeatureCode);
    // One transaction, so a failure can't leave the message standing while the mute is gone.
    await transaction(async (within) => {
      await UserFeatureSetting.delete({ UserId, FeatureCode }, within);
      await clearOutOfOffice(UserId, within);
    });
    return {};
  },
);

// With the switch off, the type and text the phone still sends are ignored, and `undefined` makes
// `snooze` clear the stored message.
serve(actions.Wrapper_SetDnDandOoO, signedIn, (asked, { userId }) => {
  const message = { MessageTypeId: asked.OutOfOfficeMessageTypeId, ManualText: asked.OutOfOfficeManualText };
  return snooze(
    userId,
    asked.FeatureCode,
    asked.SelectedDuration,
    asked.OutOfOfficeSwitchedOn ? message : undefined,
  );
});
