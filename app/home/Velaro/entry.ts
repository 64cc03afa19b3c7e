// The way into the app: which screen is due, and what may open meanwhile.

import { navigateTo, screenAt, Transition } from '#app/platform/navigation';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { isSignedIn } from './signIn';

const address = (name: string) => `/Velaro/${name}`;
/** Reachable whatever is due. */
const free = ['Splash_Custom', 'PasswordResetAzure', 'CheckUpdate', 'Update'].map(address);

/** What belongs to this run of the app only. */
const run = { isMandatoryUpdatePending: false, isStoreChoiceDue: false, wanted: '' };

/** A version that must be installed was found: nothing else opens any more. */
export const holdForUpdate = () => {
  run.isMandatoryUpdatePending = true;
};
/** After a sign-in the user chooses the store; afterwards the choice is settled. */
export const askForStore = (isDue: boolean) => {
  run.isStoreChoiceDue = isDue;
};

/** The first step of the entry road that is not yet done, "" when the way is free. */
async function screenDue(): Promise<string> {
  if (run.isMandatoryUpdatePending) return address('Update');
  if (!(await isSignedIn())) return address('LoginAzure');
  if ((await LocalUserStore.count()) === 0) return address('InvalidPermissions');
  const user = await LocalUser_KOVA.first();
  if (!user?.HasAcceptedTermsAndCondition) return address('ConsentPage');
  if (!user.HasDoneMobileOnboarding) return address('OnboardingSteps');
  return '';
}

/** The tabs in their order; the first that is built is where the app opens. */
const homes = ['FeedList', 'DocumentSharingList'].map(address);

async function next(): Promise<string> {
  const due = await screenDue();
  if (due) return due;
  if (run.isStoreChoiceDue && (await LocalUserStore.count()) > 1) return address('SelectStore');
  const wanted = run.wanted;
  run.wanted = '';
  return wanted || homes.find(screenAt) || address('Gallery');
}

/** Opens the first screen that is due. Every screen of the entry road ends here. */
export async function Entry_Open(transition: number = Transition.default): Promise<void> {
  await navigateTo(await next(), {}, { transition, replace: true });
}

/** Remembers an address that was asked for before it may open. */
export const openLater = (wanted: string) => {
  if (screenAt(wanted)) run.wanted = wanted;
};

const entryScreens = ['LoginAzure', 'InvalidPermissions', 'ConsentPage', 'OnboardingSteps'].map(address);

/** Every screen, however it is reached, opens only when nothing of the entry road is due. */
export async function guard(asked: string): Promise<string | undefined> {
  const path = asked.replace(/[?#].*/, '');
  if (free.includes(path)) return undefined;
  const due = await screenDue();
  if (!due || due === path) return undefined;
  if (!entryScreens.includes(path) && path !== address('SelectStore')) openLater(asked);
  return due;
}
