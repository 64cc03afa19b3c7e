// Sessions: an unguessable secret on the phone, its hash here. A copied database opens no session.
import { createHash, randomBytes } from 'node:crypto';
import { dateTime, now, record, reference, text } from '#app/platform';
import type { Caller } from './actions';
import { table } from './database';
import { isSignedAs, sign } from './dataFolder';
import { everyHour, hoursAgo } from './upkeep';

const Session = table(
  'Session',
  record('Session', {
    Id: text,
    UserId: reference,
    StoreId: reference,
    CreatedOn: dateTime,
    SeenOn: dateTime,
  }),
  { indexes: [['UserId']] },
);

export const cookieName = 'velaro';
const hash = (token: string) => createHash('sha256').update(token).digest('base64url');

/** The roles of a user who may still sign in; undefined for anybody else. The users' module answers this. */
type RolesOf = (userId: number) => Promise<readonly string[] | undefined>;
let rolesOf: RolesOf = async () => undefined;
export const askRoles = (ask: RolesOf) => {
  rolesOf = ask;
};

const onSignOut: ((sessionId: string, userId: number) => Promise<void>)[] = [];
/** What belongs to a session ends with it, such as its device for pushes. */
export const whenSignedOut = (run: (typeof onSignOut)[number]) => onSignOut.push(run);

// a phone that nobody used for so long signs in again
const idleSince = () => hoursAgo(90 * 24);

async function find(Id: string) {
  const row = await Session.first((q) => q.where('Id', '=', Id));
  return { row, roles: row && row.SeenOn > idleSince() ? await rolesOf(row.UserId) : undefined };
}
async function end({ Id, UserId }: { Id: string; UserId: number }) {
  await Session.delete({ Id });
  for (const run of onSignOut) await run(Id, UserId);
}

const today = () => Math.floor(Date.now() / 86_400_000);
const passText = (sessionId: string, day: number) => `pass ${sessionId} ${day}`;
/** Stands for the session in an address. It is the same for a day, so that pictures stay cached, and good for two. */
export function passFor(sessionId: string): string {
  const day = today();
  return [sessionId, day, sign(passText(sessionId, day))].join('.');
}
/** The session of a pass; undefined when it has run out. */
export function sessionOfPass(pass: string): string | undefined {
  const [sessionId, day, signature = ''] = pass.split('.');
  const isGood = isSignedAs(passText(sessionId, Number(day)), signature) && Number(day) >= today() - 1;
  return isGood ? sessionId : undefined;
}

/** The caller behind a session's secret; `hand` gives the phone another one, or none. */
export async function callerOf(
  token: string | undefined,
  hand: (token: string | undefined) => void,
  id = token && hash(token),
): Promise<Caller> {
  const { row, roles } = id ? await find(id) : {};
  const known = roles && row;
  if (known && Date.now() - Date.parse(known.SeenOn) > 3_600_000)
    await Session.update({ SeenOn: now() }, { Id: known.Id });

  // somebody who left the company, or whose phone lay in a drawer
  if (row && !known) await end(row);
  return {
    userId: known?.UserId ?? 0,
    roles: roles ?? [],
    storeId: known?.StoreId ?? 0,
    sessionId: known?.Id ?? '',
    async signIn(userId) {
      // a renewed sign-in goes on in the same session, which other calls are using meanwhile
      if (known?.UserId === userId) return;
      if (known) await end(known);
      const fresh = randomBytes(32).toString('base64url');
      const StoreId = row?.UserId === userId ? row.StoreId : 0;
      await Session.create({ Id: hash(fresh), UserId: userId, StoreId, CreatedOn: now(), SeenOn: now() });
      hand(fresh);
    },
    async signOut() {
      if (known) await end(known);
      // a late answer to a phone without one would take that of the next sign-in
      if (token) hand(undefined);
    },
    async enterStore(StoreId) {
      if (known) await Session.update({ StoreId }, { Id: known.Id });
    },
  };
}

/** For what a signature opens in the place of a session. */
export const mayStillEnter = async (userId: number) => (await rolesOf(userId)) !== undefined;

export const isSessionOpen = async (sessionId: string) => (await find(sessionId)).roles !== undefined;

export async function endSessionsOf(userId: number) {
  for (const row of await Session.rows((q) => q.where('UserId', '=', userId))) await end(row);
}
everyHour(async () => {
  for (const row of await Session.rows((q) => q.where('SeenOn', '<', idleSince()))) await end(row);
});
