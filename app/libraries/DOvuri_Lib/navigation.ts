import {
  navigateBack,
  navigatedFromHistory,
  navigateForward,
  navigateTo,
} from '#app/platform/screens/navigation';

/** Without a transition the runtime's own is taken. */
export const NavigateBack_Example = (MobileScreenTransitionId = 0): void =>
  navigateBack(MobileScreenTransitionId || undefined);
export const NavigateForward_Example = (MobileScreenTransitionId = 0): void =>
  navigateForward(MobileScreenTransitionId || undefined);

export async function NavigateTo_Example(to: {
  URL: string;
  Transition: number;
  Replace: boolean;
}): Promise<void> {
  await navigateTo(to.URL, {}, { transition: to.Transition || undefined, replace: to.Replace });
}

/** Whether the present screen was reached by going back. */
export const JS_NavigatedFromHistory = navigatedFromHistory;
