// What an app may know of the directory in which people sign in. All of it is public.
import { list, type RecordOf, record, text } from '../records';

export const SignInSettingsRec = record('SignInSettings', {
  ClientId: text,
  Authority: text,
  /** The directory's own description, where the sign-in library could not fetch it. */
  Metadata: text,
  Scopes: list(text),
});
export type SignInSettings = RecordOf<typeof SignInSettingsRec>;
