// The kinds of failure. Handlers tell them apart by class; exceptions have a name of their own too.

class NamedException extends Error {
  constructor(
    /** "Planning_MCW.ErrorReadingNotification"; traces show it. */
    readonly exception: string,
    message = '',
  ) {
    super(message);
    this.name = exception;
  }
}

/** Named by a module, with a text that the user may read: the common handler shows it. */
export class UserException extends NamedException {}

/** The signed-in user lacks a role, which gives the name. */
export class RoleException extends NamedException {}

/** Offline, timed out, or the server could not be reached. */
export class CommunicationFailure extends Error {
  override name = 'CommunicationFailure';
}

/** How the failure of a call reads whose line broke, in place of one that waited too long. */
export const noConnection = 'no connection';

/** The server answered with a refusal or a fault of its own. */
export class ServerFailure extends Error {
  override name = 'ServerFailure';
  constructor(
    readonly code: ServerFailureCode,
    message: string,
  ) {
    super(message);
  }
}

/** The server no longer lets its caller see this: then what stood there must go too. */
export const refusalIn = (error: unknown): ServerFailure | undefined =>
  error instanceof ServerFailure && error.code === 'forbidden' ? error : undefined;

export type ServerFailureCode =
  | 'malformed'
  | 'unknown-action'
  | 'old-version'
  | 'not-signed-in'
  | 'forged'
  | 'forbidden'
  | 'too-large'
  | 'too-many'
  | 'fault';

/** An error of the runtime itself: catch-all handlers let it pass. */
export class SystemFailure extends Error {
  override name = 'SystemFailure';
}

/** The phone takes nothing more into the store, or does not give it. Its text is for the user. */
export class PhoneFull extends Error {
  override name = 'PhoneFull';
  override message =
    'Je telefoon lijkt vol. Tot er weer ruimte is, komt er niets binnen en gaat er niets weg.';
}

/** For catch-all handlers: passes on the runtime's own errors and answers any other as an Error. */
export function caught(error: unknown): Error {
  if (error instanceof SystemFailure) throw error;
  return error instanceof Error ? error : new Error(String(error));
}
