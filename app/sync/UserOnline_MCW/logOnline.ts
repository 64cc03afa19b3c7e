import { CommunicationFailure, caught, logError, trace } from '#app/platform';
import { OnlineAPI_LogOnline_FromClient } from './serverActions';

/** Tells the server that the user is online. A report that fails bothers nobody: the next one follows soon. */
export async function LogOnline(): Promise<void> {
  try {
    await OnlineAPI_LogOnline_FromClient({});
  } catch (error) {
    trace('LogOnline', error instanceof Error ? error.name : 'failed');
    const failure = caught(error);
    if (!(failure instanceof CommunicationFailure)) logError('LogOnline', failure);
  }
}
