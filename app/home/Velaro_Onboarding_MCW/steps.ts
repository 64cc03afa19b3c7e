// The steps of the onboarding: the server's, and a copy on the phone for the screens before the sign-in.
import { localTable } from '#app/platform/store/store';
import { LocalOnboardingStepRec, OnboardingStepRec } from './records';
import { SyncOnboardingSteps } from './serverActions';

export const LocalOnboardingStep = localTable('LocalOnboardingStep', LocalOnboardingStepRec, {
  numbered: true,
});

export async function SyncLocalOnboardingSteps(): Promise<void> {
  const { LocalOnboardingSteps } = await SyncOnboardingSteps({});
  await LocalOnboardingStep.replaceAll(LocalOnboardingSteps);
}

/** What the entry screens show before the first sync has brought the steps. */
const welcome = OnboardingStepRec({
  MaterialIcon_IconNameId: 'storefront',
  TitleFirst: 'Alles van je winkel',
  TitleSecond: 'op één plek',
  Description: 'Nieuws, chat, je rooster en documenten.',
});

/** The first step of the phone's copy. */
export async function firstOnboardingStep(): Promise<OnboardingStepRec> {
  const kept = await LocalOnboardingStep.first((q) => q.orderBy('Order'));
  return kept ? OnboardingStepRec({ ...kept, Is_Active: true }) : welcome;
}
export const welcomeStep = (): OnboardingStepRec => OnboardingStepRec.copy(welcome);
