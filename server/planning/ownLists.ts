// What employees read of their own leave and extra availability.
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { LeaveRequestStatusRec } from '#app/planning/Planning_MCS/records';
import { LeaveRequestStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import {
  GetAvailabilityRows,
  GetAvailabilityTotals,
} from '#app/planning/Planning_MCW/availability/serverActions';
import {
  GetLeaveDraftById,
  GetLeaveRequestById,
  GetLeaveRows,
  GetLeaveTotals,
} from '#app/planning/Planning_MCW/leave/serverActions';
import { now } from '#app/platform';
import { type Caller, serve, signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { unreadEntitiesOf } from '../core/notifications';
import { storeFor } from '../users/stores';
import { featuresOf } from './features';
import { alreadySent, ownRequest } from './leave';
import { expireLeaveRequests } from './leaveExpiry';
import { personsFor } from './shiftPeople';
import { startOfDay } from './span';
import { Availability, LeaveRequest, LeaveRequestReaction } from './tables';

type Kind = 'LeaveRequest' | 'Availability';

/** One tab: the archive holds what is over. Undecided leave is never over, because it expires first. */
function tab(kind: Kind, UserId: number, StoreId: number, IsArchive: boolean) {
  // One moment serves both comparisons, so a row is not judged by two different clocks.
  const at = now();
  const own = queryOver({ LeaveRequest, Availability })
    .selectFrom(kind)
    .where('UserId', '=', UserId)
    .where('StoreId', '=', StoreId)
    .where((eb) => {
      // A whole day is judged by its start: leave for today begins at the start of today, which is
      // not before it, so it stays open until the day has passed. The other types are over as soon
      // as their end is reached, the exact moment included.
      const isOver = eb.or([
        eb.and([eb('RequestTypeId', '=', RequestType.day), eb('StartDateTime', '<', startOfDay(at))]),
        eb.and([eb('RequestTypeId', '!=', RequestType.day), eb('EndDateTime', '<=', at)]),
      ]);
      // The open tab negates the very condition of the archive, so no row can stand on both.
      return IsArchive ? isOver : eb.not(isOver);
    });
  // A draft of leave appears on neither tab and in neither total. Availability has no such filter.
  return kind === 'LeaveRequest' ? own.where('LeaveRequestStatusId', '!=', LeaveRequestStatus.draft) : own;
}

/**
 * The totals count the same query that the pages read from, so a change to the tabs reaches both.
 */
async function totalsOf(kind: Kind, caller: Caller, wantedStore: number) {
  const StoreId = await storeFor(caller, wantedStore);
  const count = async (IsArchive: boolean) => {
    const counted = tab(kind, caller.userId, StoreId, IsArchive).select((eb) =>
      eb.fn.countAll<number>().as('total'),
    );
    // A count without grouping gives one row even when nothing matches, so an empty tab yields 0
    // and does not throw.
    return (await counted.executeTakeFirstOrThrow()).total;
  };
  return { Totals: { TotalRequested: await count(false), TotalArchive: await count(true) } };
}

/** What is nearest to today stands first. */
const orderOf = (IsArchive: boolean) => (IsArchive ? 'desc' : 'asc');

/**
 * This selects only ids, to be used as a subquery. The limit belongs here, and Id settles equal
 * starts so that the cut is stable. A missing or negative MaxRecords becomes 0 and gives an empty
 * page.
 */
const pageOf = (kind: Kind, userId: number, StoreId: number, { IsArchive = false, MaxRecords = 0 }) =>
  tab(kind, userId, StoreId, IsArchive)
    .orderBy('StartDateTime', orderOf(IsArchive))
    .orderBy('Id')
    .limit(Math.max(MaxRecords, 0))
    .select('Id');

// leave

const statusRec = (id: number) => LeaveRequestStatusRec(LeaveRequestStatus.row(id));

serve(GetLeaveTotals, signedIn, ({ StoreId }, caller) => totalsOf('LeaveRequest', caller, StoreId));

serve(GetLeaveRows, signedIn, async (page, caller) => {
  const StoreId = await storeFor(caller, page.StoreId);
  // Expiry has to come before both reads below: it changes the status of a request and adds a
  // notification, and the row must show the two together.
  await expireLeaveRequests();
  const news = await unreadEntitiesOf(caller.userId, ModuleType.leaveRequest, StoreId);
  // The order is given once more because the order inside an "in" subquery says nothing about that
  // of the outer rows.
  const requests = await LeaveRequest.rows((q) =>
    q
      .where('Id', 'in', pageOf('LeaveRequest', caller.userId, StoreId, page))
      .orderBy('StartDateTime', orderOf(page.IsArchive))
      .orderBy('Id'),
  );
  return {
    Rows: requests.map((request) => ({
      HasUnreadNotifications: news.includes(request.Id),
      LeaveRequest: request,
      LeaveRequestStatus: statusRec(request.LeaveRequestStatusId),
    })),
  };
});

/**
 * The ownership check comes before the one on the store. The result of storeFor is dropped here,
 * as only its refusal matters.
 */
async function readable(id: number, caller: Caller) {
  await expireLeaveRequests();
  const request = await ownRequest(id, caller.userId);
  await storeFor(caller, request.StoreId);
  return request;
}

serve(GetLeaveRequestById, signedIn, async ({ LeaveRequestId }, caller) => {
  const request = await readable(LeaveRequestId, caller);
  const reactions = await LeaveRequestReaction.rows((q) =>
    q.where('LeaveRequestId', '=', request.Id).orderBy('Id'),
  );
  // The authors are looked up together, and the function that comes back then finds each one
  // without another query.
  const person = await personsFor(
    request.StoreId,
    reactions.map(({ CreatedBy }) => CreatedBy),
  );
  return {
    CreatedOn: request.CreatedOn,
    LeaveRequestStatusRec: statusRec(request.LeaveRequestStatusId),
    RequestDateSelectionRec: request,
    Reactions: reactions.map(({ Id, Comment, CreatedOn, CreatedBy }) => {
      const { UserName, Avatar: UserAvatar } = person(CreatedBy);
      return { Id, Comment, CreatedOn, UserName, UserAvatar };
    }),
    IsNotSupported: !(await featuresOf(request.StoreId)).IsLeaveRequestAvailable,
  };
});

serve(GetLeaveDraftById, signedIn, async ({ LeaveRequestId }, caller) => {
  // Id 0 stands for a form that has not been saved yet, so there is nothing to load or to check.
  if (!LeaveRequestId) return {};
  const request = await readable(LeaveRequestId, caller);
  // Only a draft may go back into the form. Anything further on is refused, also for its owner.
  if (request.LeaveRequestStatusId !== LeaveRequestStatus.draft) throw alreadySent();
  return { RequestDateSelectionRec: request };
});

// extra availability

serve(GetAvailabilityTotals, signedIn, ({ StoreId }, caller) => totalsOf('Availability', caller, StoreId));

serve(GetAvailabilityRows, signedIn, async (page, caller) => {
  const StoreId = await storeFor(caller, page.StoreId);
  const offers = await Availability.rows((q) =>
    q
      .where('Id', 'in', pageOf('Availability', caller.userId, StoreId, page))
      .orderBy('StartDateTime', orderOf(page.IsArchive))
      .orderBy('Id'),
  );
  // Id and RequestTypeId are taken out of the spread, so they leave only under the names that the
  // screen reads. An unknown type gets an empty label.
  return {
    Rows: offers.map(({ Id, RequestTypeId, ...offer }) => ({
      ...offer,
      AvailabilityId: Id,
      RequestType_Id: RequestTypeId,
      RequestType_Label: RequestType.row(RequestTypeId)?.Label ?? '',
    })),
  };
});
