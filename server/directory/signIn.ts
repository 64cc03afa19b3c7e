// Sign-in: the directory's token says who somebody is, our own tables whether they may in.
import { OS_KOVA_Employee } from '#app/libraries/DOvuri_Lib/roles';
import { now, roleFailure } from '#app/platform';
import { ADALUserRec } from '#app/users/ADALPlugin/records';
import { ServerSetup } from '#app/users/ADALPlugin/serverActions';
import {
  Login_Server,
  Login_Server_SessionCheck,
  User_Logout,
} from '#app/users/MSAL_Login_Lib/serverActions';
import { anyone, Refusal, serve } from '../core/actions';
import { logRefusedSignIn } from '../core/log';
import { rolesOf } from '../users/roles';
import { ADALUser, User } from '../users/tables';
import { personOf } from './tokens';

/** The user whom a valid token names; 0 when nobody may sign in with it. */
export async function userOfToken(token: string): Promise<number> {
  // A bad token gives undefined here. Keys that could not be fetched make it throw, so an outage
  // is not taken for a refusal.
  const directoryId = await personOf(token);
  if (!directoryId) return 0;
  const user = await User.first((q) => q.where('DirectoryId', '=', directoryId));
  // Being known is not enough: a user without roles gets 0 as well. The log tells the two cases
  // apart, the caller cannot.
  if (user && (await rolesOf(user.Id))) return user.Id;
  logRefusedSignIn(
    user ? `user ${user.Id} is not active or holds no role` : `no user has the DirectoryId ${directoryId}`,
  );
  return 0;
}

// Both actions do the same, so a session check verifies the token and signs in anew.
for (const action of [Login_Server, Login_Server_SessionCheck]) {
  serve(action, anyone, async ({ MSAL_Response }, caller) => {
    const userId = await userOfToken(MSAL_Response.Token);
    if (!userId) throw new Refusal('Dit account heeft geen toegang tot Velaro. Vraag je manager om hulp.');
    await caller.signIn(userId);
    return { Succes: true };
  });
}

serve(User_Logout, anyone, async (_, caller) => {
  await caller.signOut();
  return {};
});

serve(ServerSetup, anyone, async ({ LocalADALUser }, caller) => {
  const userId = await userOfToken(LocalADALUser.AccessToken);
  // The same check as above, but this action answers with a role failure instead of a message.
  if (!userId) throw roleFailure(OS_KOVA_Employee);
  await caller.signIn(userId);
  // `userOfToken` has just found this user, so the row is there.
  const { DirectoryId } = (await User.first((q) => q.where('Id', '=', userId)))!;
  const known = await ADALUser.first((q) => q.where('Id', '=', userId));
  // Id and UniqueId come after the spread and so replace what the phone sent. A phone can write
  // only the row of the user whom its token names.
  const row = { ...LocalADALUser, Id: userId, UniqueId: DirectoryId };
  // the tokens stay on the phone: nothing here needs them again
  const withoutTokens = { AccessToken: '', IdToken: '' };
  // A row that exists keeps its first CreatedOn; only UpdatedOn moves on.
  const moments = { CreatedOn: known?.CreatedOn ?? now(), UpdatedOn: now() };
  // The later spreads win, so the tokens and moments in the phone's record do not reach the table.
  await ADALUser.createOrUpdate(ADALUserRec({ ...row, ...withoutTokens, ...moments }));
  return { ADALUserId: userId };
});
