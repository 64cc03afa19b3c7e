// What a sign-in plug-in does and answers, in a browser and on a phone alike.

/**
 * "" is success, "NOACCOUNT" no account held, "CANCELLED" broken off by the user, "INTERACTION" the user must sign
 * in again, "NETWORK" the directory or the phone's safe cannot be reached now; any other code is a refusal.
 */
export interface SignInError {
  ErrorCode: string;
  ErrorMessage: string;
}
export interface Answered<T> {
  /** Missing when there is an error. */
  result?: T;
  error: SignInError;
}
export interface Account {
  id: string;
  username: string;
  claims: { key: string; value: string }[];
}
export interface SignedIn {
  /** The access token for our server. */
  token: string;
  account: Account;
}
export interface SignInOptions {
  authorities: { authorityUrl: string; default: boolean }[];
  scopes: string[];
}

export interface SignInPlugin {
  initialise(options: SignInOptions): Promise<Answered<void>>;
  /** The user signs in; `prompt` "LOGIN" asks for the password also when the directory still knows somebody. */
  interactive(options?: { loginHint?: string; prompt?: 'LOGIN' }): Promise<Answered<SignedIn>>;
  silent(options: { accountId: string }): Promise<Answered<SignedIn>>;
  accounts(): Promise<Answered<Account[]>>;
  /** An empty identifier signs out whatever account is held. */
  signOut(options: { accountId: string }): Promise<Answered<void>>;
}
