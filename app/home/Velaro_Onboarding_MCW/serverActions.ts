/*
 * Declares the action that fetches the onboarding steps in the shape in which the phone stores
 * them.
 */
import { list, serverModule } from '#app/platform';
import { LocalOnboardingStepRec } from './records';

const action = serverModule('Velaro_Onboarding_MCW', 10);
export const SyncOnboardingSteps = action(
  'SyncOnboardingSteps',
  'm5VtPq1xE_G0zHw6RfNc9A',
  {},
  { LocalOnboardingSteps: list(LocalOnboardingStepRec) },
);
