// Where people sign in, as the server tells it.
import { callServer } from '../../calls/serverCall';
import { CommunicationFailure } from '../../failures';
import { clientVariables } from '../../records/clientVariables';
import { type SignInSettings, SignInSettingsRec } from './records';

const kept = clientVariables('signIn', SignInSettingsRec.fields);

let asked: Promise<SignInSettings> | undefined;
/** As the server says at this start of the app; without a connection as it said last. */
export const signInSettings = () => {
  asked ??= readSettings();
  asked.catch(() => {
    asked = undefined;
  });
  return asked;
};

async function readSettings(): Promise<SignInSettings> {
  try {
    Object.assign(kept, SignInSettingsRec.read(await callServer('moduleservices/signin')));
  } catch (error) {
    if (!(error instanceof CommunicationFailure) || !kept.ClientId) throw error;
  }
  return SignInSettingsRec.copy(kept);
}
