// What the server keeps of a user: photo, phone number, onboarding, and which conditions were accepted.
import { now } from '#app/platform';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import {
  Sync_DoNotDisturbFeatureCodes,
  SyncUserData,
  Wrapper_AcceptConsentByUserAndVersion,
  Wrapper_SetOnboardingDone,
  Wrapper_SetPhoneNumberVisible,
} from '#app/users/Velaro_UserManagement_MCS/serverActions';
import { serve, signedIn } from '../core/actions';
import { featureCodes } from '../core/doNotDisturb';
import { AcceptedConditions, ConditionsVersion, User, UserPhoto } from './tables';

/**
 * The highest `Id` counts as the newest, whatever `PublishedOn` says; 0 when no version has been
 * published.
 */
const newestConditions = async () => (await ConditionsVersion.first((q) => q.orderBy('Id', 'desc')))?.Id ?? 0;

/**
 * Only acceptance of the newest version counts. Somebody who accepted version 1 gets false as soon
 * as version 2 exists, though the old row stays.
 */
async function hasAcceptedConditions(UserId: number): Promise<boolean> {
  const version = await newestConditions();
  const accepted = await AcceptedConditions.count((q) =>
    q.where('UserId', '=', UserId).where('ConditionsVersionId', '=', version),
  );
  return accepted > 0;
}

export async function acceptConditions(UserId: number) {
  const ConditionsVersionId = await newestConditions();
  // The table's key is user and version, so accepting the same version again renews `AcceptedOn`
  // instead of adding a row. Before any version exists the row is stored under 0, and the first
  // published one asks again.
  await AcceptedConditions.createOrUpdate({ UserId, ConditionsVersionId, AcceptedOn: now() });
}

/** The user as the phone keeps one; `Id` 0 when there is nobody. */
export async function profileOf(userId: number): Promise<LocalUser_KOVARec> {
  const user = await User.first((q) => q.where('Id', '=', userId));
  if (!user) return LocalUser_KOVARec();
  const photo = await UserPhoto.first((q) => q.where('UserId', '=', userId));
  // Without a photo both photo fields are undefined, while the rest of the profile still goes out.
  return LocalUser_KOVARec({
    Id: user.Id,
    Name: user.Name,
    BinaryDataAvatar: photo?.Content,
    MimeType: photo?.MimeType,
    PhoneNumber: user.PhoneNumber,
    IsPhoneNumberPublic: user.IsPhoneNumberPublic,
    HasAcceptedTermsAndCondition: await hasAcceptedConditions(userId),
    HasDoneMobileOnboarding: user.HasDoneMobileOnboarding,
  });
}

// `userId` comes from the caller's session and not from what the phone sends, so a user can fetch
// or change only their own profile; the actions below do likewise.
serve(SyncUserData, signedIn, async (_, { userId }) => ({ LocalUser_KOVA: await profileOf(userId) }));

serve(Sync_DoNotDisturbFeatureCodes, signedIn, () => ({
  LocalDoNotDisturbFeatureCodes: featureCodes,
}));

serve(Wrapper_AcceptConsentByUserAndVersion, signedIn, async (_, { userId }) => {
  await acceptConditions(userId);
  return {};
});

serve(Wrapper_SetOnboardingDone, signedIn, async (_, { userId }) => {
  await User.update({ HasDoneMobileOnboarding: true }, { Id: userId });
  return {};
});

serve(Wrapper_SetPhoneNumberVisible, signedIn, async ({ IsPhoneNumberVisible }, { userId }) => {
  await User.update({ IsPhoneNumberPublic: IsPhoneNumberVisible }, { Id: userId });
  return {};
});
