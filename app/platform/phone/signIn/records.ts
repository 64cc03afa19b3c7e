// What an app may know of the directory in which people sign in. All of it is public.
import { list, type RecordOf, record, text } from '../../records/records';

export const SignInSettingsRec = record('SignInSettings', {
  ClientId: text,
  Authority: text,
  /** The directory's own description, where the sign-in library could not fetch it. */
  Metadata: text,
  Scopes: list(text),
  /** Where the directory sends the user back to. */
  RedirectURI: text,
  /** What the older plug-in asks a token for, in place of scopes. */
  ResourceURI: text,
});
export type SignInSettings = RecordOf<typeof SignInSettingsRec>;
