// The phone's copy of the signed-in user, and the choices that the user makes about it.
import { failureText } from '#app/libraries/DOvuri_Lib/failures';
import { currentUserId, type Outcome } from '#app/platform';
import { transaction, type Within } from '#app/platform/store/store';
import { LocalUser_KOVARec } from './records';
import * as server from './serverActions';
import { LocalUser_KOVA } from './tables';

const localUser = async (within?: Within) =>
  (await LocalUser_KOVA.first(undefined, within)) ?? LocalUser_KOVARec();

/** Answers false when the user chose something meanwhile: the answer may be from before that. */
async function fetchUser(): Promise<boolean> {
  const before = await localUser();
  const { LocalUser_KOVA: user } = await server.SyncUserData({});
  if (!user.Id) return true;
  return transaction(async (within) => {
    if (!LocalUser_KOVARec.equal(before, await localUser(within))) return false;
    await LocalUser_KOVA.createOrUpdate(user, within);
    return true;
  });
}

export async function SyncUserData(): Promise<void> {
  while (!(await fetchUser()));
}

export const LocalUser_DeleteAll = (): Promise<void> => LocalUser_KOVA.deleteAll();

/** Tells the server of a choice and, once that has it, the phone's own row. */
async function choose(
  source: string,
  tellServer: () => Promise<Outcome>,
  choice: Partial<LocalUser_KOVARec>,
): Promise<Outcome> {
  try {
    const outcome = await tellServer();
    if (outcome.Result) await LocalUser_KOVA.update(choice, { Id: currentUserId() });
    return outcome;
  } catch (error) {
    return { Result: false, ErrorMessage: await failureText(source, error) };
  }
}

export const Wrapper_AcceptTermsAndConditions = () =>
  choose('Wrapper_AcceptTermsAndConditions', () => server.Wrapper_AcceptConsentByUserAndVersion({}), {
    HasAcceptedTermsAndCondition: true,
  });

export const Wrapper_SetOnboardingDone = () =>
  choose('Wrapper_SetOnboardingDone', () => server.Wrapper_SetOnboardingDone({}), {
    HasDoneMobileOnboarding: true,
  });

/** `HasWarning`: the choice is stored, and the server has a remark about it. */
export async function Wrapper_PhoneNumberVisability_Update(
  IsPhoneNumberVisible = false,
): Promise<Outcome & { HasWarning: boolean }> {
  const outcome = await choose(
    'Wrapper_PhoneNumberVisability_Update',
    () => server.Wrapper_SetPhoneNumberVisible({ IsPhoneNumberVisible }),
    { IsPhoneNumberPublic: IsPhoneNumberVisible },
  );
  return { ...outcome, HasWarning: outcome.Result && outcome.ErrorMessage !== '' };
}
