// The ways back that the planning's screens share.
import { addressOf, navigateTo, screenAt, Transition, visit } from '#app/platform/screens/navigation';
import { Sync_ConversationCounter } from '../background/counters';

export const overview = '/Velaro/PlanningOverview';

export const toOverview = (transition = Transition.slideFromLeft) => navigateTo(overview, {}, { transition });

export const Screen_NavigateTo = (address: string, transition: number, replace = false) =>
  navigateTo(address, {}, { transition, replace });

/** Back from a detail: to the address that it was given when that is a screen of the app, else to the fall-back. */
export async function returnTo(
  PreviousPageURL: string,
  fallback = overview,
  parameters: Parameters<typeof addressOf>[1] = {},
): Promise<void> {
  const from = visit.number;
  await Sync_ConversationCounter();
  if (visit.number !== from) return; // the user has gone elsewhere meanwhile
  const address = screenAt(PreviousPageURL) ? PreviousPageURL : addressOf(fallback, parameters);
  await Screen_NavigateTo(address, Transition.slideFromLeft);
}
