// Sessions: an unguessable cookie on the phone, its hash here. A copied database opens no session.
import { createHash, randomBytes } from 'node:crypto';
import { dateTime, now, record, reference, text } from '#app/platform';
import type { Caller } from './actions';
import { table } from './database';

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
const idleDays = 90;

async function find(Id: string) {
  const row = await Session.first((q) => q.where('Id', '=', Id));
  const isIdle = row && Date.now() - Date.parse(row.SeenOn) > idleDays * 86_400_000;
  return { row, roles: row && !isIdle ? await rolesOf(row.UserId) : undefined };
}
async function end({ Id, UserId }: { Id: string; UserId: number }) {
  await Session.delete({ Id });
  for (const run of onSignOut) await run(Id, UserId);
}

/** The caller behind a cookie; `setCookie` hands the phone another one, or none. */
export async function callerOf(
  token: string | undefined,
  setCookie: (token: string | undefined) => void,
): Promise<Caller> {
  const { row, roles } = token ? await find(hash(token)) : {};
  const known = roles && row;
  if (known && Date.now() - Date.parse(known.SeenOn) > 3_600_000)
    await Session.update({ SeenOn: now() }, { Id: known.Id });

  async function signOut() {
    if (row) await end(row);
    setCookie(undefined);
  }
  // somebody who left the company, or whose phone lay in a drawer
  if (token && !known) await signOut();
  return {
    userId: known?.UserId ?? 0,
    roles: roles ?? [],
    storeId: known?.StoreId ?? 0,
    sessionId: known?.Id ?? '',
    async signIn(userId) {
      // the user's last store stays when the same user signs in again
      const StoreId = row?.UserId === userId ? row.StoreId : 0;
      if (known) await end(known);
      const fresh = randomBytes(32).toString('base64url');
      await Session.create({ Id: hash(fresh), UserId: userId, StoreId, CreatedOn: now(), SeenOn: now() });
      setCookie(fresh);
    },
    signOut,
    async enterStore(StoreId) {
      if (known) await Session.update({ StoreId }, { Id: known.Id });
    },
  };
}

export const isSessionOpen = async (sessionId: string) => (await find(sessionId)).roles !== undefined;

export async function endSessionsOf(userId: number) {
  for (const row of await Session.rows((q) => q.where('UserId', '=', userId))) await end(row);
}
