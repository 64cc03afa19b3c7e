// Who has the app before them now.
import { now } from '#app/platform';
import { UserOnlineDateTimeRec } from '#app/sync/UserOnline_MCS/records';
import { OnlineAPI_LogOnline_FromClient } from '#app/sync/UserOnline_MCW/serverActions';
import { serve, signedIn } from '../core/actions';
import { table } from '../core/database';

const UserOnlineDateTime = table('UserOnlineDateTime', UserOnlineDateTimeRec, {
  numbered: true,
  indexes: [['UserId']],
});

// phones report every 30 seconds, and a report may get lost
const lasts = 90_000;

/**
 * A report counts while it is younger than 90 seconds: after one at 12:00:00 the user is still
 * online at 12:01:20, but no longer at 12:01:30, because the comparison is strict.
 */
export async function isUserOnline(userId: number): Promise<boolean> {
  const since = new Date(Date.now() - lasts).toISOString();
  return (
    (await UserOnlineDateTime.count((q) =>
      q.where('UserId', '=', userId).where('LastOnlineDateTime', '>', since),
    )) > 0
  );
}

const ApplicationId = 'Velaro';
serve(OnlineAPI_LogOnline_FromClient, signedIn, async (_, { userId: UserId }) => {
  const LastOnlineDateTime = now();
  // Update comes first and a row is created only when nothing was updated, so repeated reports
  // move one time forward instead of piling up rows.
  if (!(await UserOnlineDateTime.update({ LastOnlineDateTime }, { UserId, ApplicationId })))
    await UserOnlineDateTime.create(UserOnlineDateTimeRec({ UserId, ApplicationId, LastOnlineDateTime }));
  return {};
});
