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

/** The caller behind a cookie; `setCookie` hands the phone another one, or none. */
export async function callerOf(
  token: string | undefined,
  setCookie: (token: string | undefined) => void,
): Promise<Caller> {
  const row = token ? await Session.first((q) => q.where('Id', '=', hash(token))) : undefined;
  const roles = row && (await rolesOf(row.UserId));
  const known = roles ? row : undefined;
  if (known && Date.now() - Date.parse(known.SeenOn) > 3_600_000)
    await Session.update({ SeenOn: now() }, { Id: known.Id });

  async function end() {
    if (!row) return;
    for (const run of onSignOut) await run(row.Id, row.UserId);
    await Session.delete({ Id: row.Id });
  }
  return {
    userId: known?.UserId ?? 0,
    roles: roles ?? [],
    storeId: known?.StoreId ?? 0,
    sessionId: known?.Id ?? '',
    async signIn(userId) {
      // the user's last store stays when the same user signs in again
      const StoreId = row?.UserId === userId ? row.StoreId : 0;
      await end();
      const fresh = randomBytes(32).toString('base64url');
      await Session.create({ Id: hash(fresh), UserId: userId, StoreId, CreatedOn: now(), SeenOn: now() });
      setCookie(fresh);
    },
    async signOut() {
      await end();
      setCookie(undefined);
    },
    async enterStore(StoreId) {
      if (known) await Session.update({ StoreId }, { Id: known.Id });
    },
  };
}

export const endSessionsOf = (UserId: number) => Session.delete({ UserId });
