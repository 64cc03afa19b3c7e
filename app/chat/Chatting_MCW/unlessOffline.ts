import { CommunicationFailure } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';

/** For what only adds to the stored chat: without a connection there is no answer, and no message either. */
export async function unlessOffline<T>(fetch: () => Promise<T>): Promise<T | undefined> {
  if (!isOnline()) return undefined;
  try {
    return await fetch();
  } catch (error) {
    if (error instanceof CommunicationFailure) return undefined;
    throw error;
  }
}
