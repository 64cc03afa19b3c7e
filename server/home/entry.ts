// What the app asks on its way in: the sign-in's flags, the onboarding, its switches.
import {
  DoLogin_v2,
  DoLogout,
  GetOnboardingSteps,
  Login_GetPasswordResetURL,
  LogSecurityException,
  MemoryleakWorkaroundEnabled,
  PerformAfterLoginChecks,
  PerformAfterLoginChecks_SessionCheck,
  Start_APM_OnApplicationReady,
} from '#app/home/Velaro/serverActions';
import { LocalOnboardingStepRec, type OnboardingStepRec } from '#app/home/Velaro_Onboarding_MCW/records';
import { SyncOnboardingSteps } from '#app/home/Velaro_Onboarding_MCW/serverActions';
import { dateTime, integer, now, record, reference, text } from '#app/platform';
import { anyone, Refusal, serve, signedIn } from '../core/actions';
import { table } from '../core/database';
import { userOfToken } from '../directory/signIn';
import { profileOf } from '../users/profile';
import { OnboardingStep } from './tables';

/**
 * Reads the profile afresh at each call and gives the second flag its shorter name. The sign-in
 * and both checks after it share this, so they answer alike.
 */
async function entryFlags(userId: number) {
  const { HasDoneMobileOnboarding, HasAcceptedTermsAndCondition } = await profileOf(userId);
  return { HasDoneMobileOnboarding, HasAcceptedConditions: HasAcceptedTermsAndCondition };
}

for (const action of [PerformAfterLoginChecks, PerformAfterLoginChecks_SessionCheck])
  serve(action, signedIn, (_, { userId }) => entryFlags(userId));

// Makes no session itself: the caller must already have one. The token has to lead to that same
// user, or the call is refused before a flag is read.
serve(DoLogin_v2, signedIn, async ({ Token }, { userId }) => {
  if ((await userOfToken(Token)) !== userId) throw new Refusal('Deze aanmelding hoort bij iemand anders.');
  return entryFlags(userId);
});

// Open to anyone, so that a caller whose session is already gone can still finish a logout.
serve(DoLogout, anyone, async (_, caller) => {
  await caller.signOut();
  return {};
});

/**
 * The query runs anew at each call, so a step that is switched off is missing from the next
 * answer.
 */
const steps = (): Promise<OnboardingStepRec[]> =>
  OnboardingStep.rows((q) => q.where('Is_Active', '=', true).orderBy('Order'));

serve(GetOnboardingSteps, signedIn, async () => ({
  List: (await steps()).map((step) => ({ OnboardingStep: step })),
}));
// Gives the same steps in the same order as the action above, but without asking for a session,
// and as records for the phone's own store.
serve(SyncOnboardingSteps, anyone, async () => ({
  LocalOnboardingSteps: (await steps()).map((step) => LocalOnboardingStepRec(step)),
}));

// The fallback applies when the variable is unset; an empty one is handed out as it is.
serve(Login_GetPasswordResetURL, anyone, () => ({
  URL: process.env.PASSWORD_RESET_URL ?? 'https://localhost/KOVA/PasswordReset.aspx',
}));

// the runtime releases its screens by itself
serve(MemoryleakWorkaroundEnabled, anyone, () => ({ IsEnabled: false }));
// Both an unset and an empty variable read as false.
serve(Start_APM_OnApplicationReady, anyone, () => ({
  Start_APM_OnApplicationReady: Boolean(process.env.APM_SERVER_URL),
}));

const SecurityException = table(
  'SecurityException',
  record('SecurityException', { Id: integer, UserId: reference, Message: text, CreatedOn: dateTime }),
  { numbered: true },
);
serve(LogSecurityException, signedIn, async ({ ExceptionMessage }, { userId }) => {
  // Bounds what one call can store: a message of 5000 characters keeps its first 2000, a shorter
  // one stays whole.
  const Message = ExceptionMessage.slice(0, 2000);
  await SecurityException.create({ Id: 0, UserId: userId, Message, CreatedOn: now() });
  return {};
});
