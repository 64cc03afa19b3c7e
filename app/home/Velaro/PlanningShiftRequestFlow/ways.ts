// The ways between the screens about taking over a shift.
import { type addressOf, navigateTo, Transition } from '#app/platform/screens/navigation';

const { slideFromRight } = Transition;

/** Opens one of them for a request. */
export const toScreen = (
  screen: string,
  ShiftRequestId: number,
  transition = slideFromRight,
  more: Parameters<typeof addressOf>[1] = {},
) => navigateTo(`/Velaro/${screen}`, { ShiftRequestId, ...more }, { transition });

export const toAnswers = (ShiftRequestId: number) =>
  toScreen('ShiftRequestUserList', ShiftRequestId, Transition.default);

export const toMyShiftRequests = () => navigateTo('/Velaro/ShiftRequest_MyShiftRequests');
