// The way into the app: which screen is due, and what may open meanwhile.
import { currentUserId } from '#app/platform';
import {
  hasUnsavedWork,
  loadAhead,
  navigateTo,
  screenAt,
  Transition,
} from '#app/platform/screens/navigation';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { isSignedIn } from '../signedIn';

const address = (name: string) => `/Velaro/${name}`;
const splash = address('Splash_Custom');
const storeChoice = address('SelectStore');
/** Reachable whatever is due. */
const free = [splash, ...['PasswordResetAzure', 'CheckUpdate', 'Update'].map(address)];
/** Open only while they are due. */
const entryScreens = ['LoginAzure', 'InvalidPermissions', 'ConsentPage', 'OnboardingSteps'].map(address);
/** Where the app opens. */
const home = address('FeedList');

/** What belongs to this run of the app only. */
const run = { hasStarted: false, mandatoryUpdate: '', isStoreChoiceDue: false, wanted: '' };

/** A version that must be installed was found: nothing else opens any more, once what is being written is done. */
export const holdForUpdate = (updateScreen: string) => {
  run.mandatoryUpdate = updateScreen;
};
/** After a sign-in the user chooses the store; afterwards the choice is settled. */
export const askForStore = (isDue: boolean) => {
  run.isStoreChoiceDue = isDue;
};
/** Whoever signs in next did not ask for it. */
export const forgetWanted = () => {
  run.wanted = '';
};

const pathOf = (asked: string) => asked.replace(/[?#].*/, '');

/** The first step of the entry road that is not yet done, "" when the way is free. */
async function screenDue(): Promise<string> {
  if (run.mandatoryUpdate && !hasUnsavedWork()) return run.mandatoryUpdate;
  if (!(await isSignedIn())) return address('LoginAzure');
  const [stores, user] = await Promise.all([LocalUserStore.count(), LocalUser_KOVA.firstOrEmpty()]);
  if (stores === 0) return address('InvalidPermissions');
  if (!user.HasAcceptedTermsAndCondition) return address('ConsentPage');
  return user.HasDoneMobileOnboarding ? '' : address('OnboardingSteps');
}

/** Where the way in ends once nothing is due. */
async function destination(): Promise<string> {
  if (run.isStoreChoiceDue && (await LocalUserStore.count()) > 1) return storeChoice;
  const { wanted } = run;
  forgetWanted();
  return wanted || home;
}

/** Loads the screen that is most likely next while the splash opens and waits for the store. */
function prepareNext(): void {
  const next = currentUserId() ? pathOf(run.wanted) || home : address('LoginAzure');
  void loadAhead(next);
}

/** Every screen of the entry road ends here. The guard opens in its place what is still due. */
export async function Entry_Open(transition: number = Transition.default): Promise<void> {
  await navigateTo(await destination(), {}, { transition, replace: true });
}

export const Settings_Open = () =>
  navigateTo(address('Settings'), {}, { transition: Transition.slideFromLeft });

/** A link in another app leads to what the user has here. The steps of the way in open by themselves. */
export async function openLink(asked: string): Promise<void> {
  if ([...free, ...entryScreens, storeChoice].includes(pathOf(asked))) return;
  await navigateTo(asked, {}, { isFromOutside: true });
}

/** Remembers an address that was asked for before it may open. */
function openLater(asked: string) {
  const path = pathOf(asked);
  if (screenAt(path) && !free.includes(path) && !entryScreens.includes(path)) run.wanted = asked;
}

/** Every screen, however it is reached, opens only when nothing of the entry road is due. */
export async function guard(asked: string, isFromHistory = false): Promise<string | undefined> {
  const path = pathOf(asked);
  if (!run.hasStarted) {
    // a page that was killed opens where it was, but by the same way as any other start
    run.hasStarted = true;
    openLater(
      path === splash ? (new URLSearchParams(asked.slice(splash.length)).get('RedirectURL') ?? '') : asked,
    );
    prepareNext();
    return run.wanted ? `${splash}?${new URLSearchParams({ RedirectURL: run.wanted })}` : splash;
  }
  if (free.includes(path)) return undefined;
  const due = await screenDue();
  if (!due) return entryScreens.includes(path) ? destination() : undefined;
  if (pathOf(due) === path) return undefined;
  // going back leads to what somebody else may have had open
  if (path !== storeChoice && !isFromHistory) openLater(asked);
  return due;
}
