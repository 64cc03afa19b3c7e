// Who is signed in, as the server said last. Kept on the phone, so that checks answer at once and offline.
import { clientVariables } from '../records/clientVariables';
import { list, longInteger, record, text } from '../records/records';
import type { Role } from './roles';
import { callServer } from './serverCall';

const SessionRec = record('Session', { UserId: longInteger, Roles: list(text) });
const session = clientVariables('session', SessionRec.fields);

/** 0 when nobody is signed in. */
export const currentUserId = (): number => session.UserId;
export const userHasRole = (role: Role): boolean => session.Roles.includes(role.identity);

/** Asks the server whose session this is; called at the start and after every accepted sign-in. */
export async function readSession(): Promise<void> {
  Object.assign(session, SessionRec.read(await callServer('moduleservices/session')));
}

/** The user may have been given another role since the start; what has not changed draws nothing anew. */
export async function readRoles(): Promise<void> {
  const { UserId, Roles } = SessionRec.read(await callServer('moduleservices/session'));
  if (UserId === session.UserId && String(Roles) !== String(session.Roles)) session.Roles = Roles;
}

export const forgetSession = () => session.reset();
