// The lists of shift requests in a store, tab by tab. A tab is one query, which gives both its rows and its count.
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import * as actions from '#app/planning/Planning_MCW/takeOver/serverActions';
import { now } from '#app/platform';
import { type Caller, serve, signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { unreadEntitiesOf } from '../core/notifications';
import { mustManage } from '../users/actor';
import { nameIn, peopleBy } from '../users/people';
import { storeFor } from '../users/stores';
import { User } from '../users/tables';
import { expireShiftRequests } from './shiftExpiry';
import { staffOf } from './shiftPeople';
import { undecided } from './shifts';
import { ShiftRequest, ShiftRequestUser } from './tables';

/**
 * Builds the tabs of shift requests for a colleague, an applicant and a manager. A handler first
 * gets a Viewer, which settles the store, expires overdue requests and fetches the unread news. A
 * tab is then a query that has not run yet, built on sentIn, and it can be narrowed further before
 * countOf or rowsOf executes it. For lists that show the applicant, withApplicants adds the
 * search, the names and the photos. Because totals and rows start from the same tab functions, a
 * changed condition reaches both.
 */
const { draft, sentToColleagues, sentToManager } = ShiftRequestStatus;

/**
 * Tabs take this instead of the caller, so they filter on the store that storeFor answered and not
 * on the one the phone asked for.
 */
interface Viewer {
  userId: number;
  StoreId: number;
  /** The requests about which something is unread. */
  news: number[];
}

async function viewerOf(caller: Caller, wantedStore: number): Promise<Viewer> {
  const { userId } = caller;
  const StoreId = await storeFor(caller, wantedStore);
  // Must come before any tab is run: the tabs filter on status, and an overdue request would else
  // be counted as undecided.
  await expireShiftRequests();
  return { userId, StoreId, news: await unreadEntitiesOf(userId, ModuleType.shiftRequest, StoreId) };
}

async function managerOf(caller: Caller, wantedStore: number): Promise<Viewer> {
  const viewer = await viewerOf(caller, wantedStore);
  // The right to manage is tested for the settled store, which need not be the wanted one.
  await mustManage(viewer.userId, viewer.StoreId);
  return viewer;
}

// the tabs

const db = () => queryOver({ ShiftRequest, ShiftRequestUser, User });
/**
 * The base of the tabs: one store, and no drafts. A draft is therefore missing from its
 * applicant's own lists too.
 */
const sentIn = ({ StoreId }: Viewer) =>
  db().selectFrom('ShiftRequest').where('StoreId', '=', StoreId).where('ShiftRequestStatusId', '!=', draft);
/**
 * Adding a condition keeps this type, so a narrowed tab still fits countOf, rowsOf and searched.
 */
type Tab = ReturnType<typeof sentIn>;

/**
 * Requests in which the viewer was asked and has this answer now. A changed answer moves the
 * request to another tab without further work.
 */
const answered = (viewer: Viewer, answer: number): Tab =>
  sentIn(viewer).where(
    'Id',
    'in',
    db()
      .selectFrom('ShiftRequestUser')
      .where('UserId', '=', viewer.userId)
      .where('ShiftRequestUserStatusId', '=', answer)
      .select('ShiftRequestId'),
  );
/** What closed without an answer stays until its news has been read. */
const inbox = (viewer: Viewer) =>
  answered(viewer, ShiftRequestUserStatus.pending).where((eb) =>
    eb.or([eb('ShiftRequestStatusId', 'in', undecided), eb('Id', 'in', viewer.news)]),
  );
/**
 * Holds open and closed requests alike. Two handlers below split it, while AvailableSum counts
 * them together.
 */
const available = (viewer: Viewer) => answered(viewer, ShiftRequestUserStatus.accepted);
/**
 * The status of the request plays no part: what was turned down stays here after it has closed.
 */
const notAvailable = (viewer: Viewer) => answered(viewer, ShiftRequestUserStatus.rejected);

/** A request whose shift is over has been decided or has expired. */
const own = (viewer: Viewer, IsArchive: boolean) =>
  sentIn(viewer)
    .where('CreatedBy', '=', viewer.userId)
    .where('EndDateTime', IsArchive ? '<=' : '>', now());

/**
 * The two operators divide the requests that name her as manager, so one request cannot stand in
 * both tabs.
 */
const forManager = (viewer: Viewer, operator: '=' | '!=') =>
  sentIn(viewer)
    .where('UserId_Manager', '=', viewer.userId)
    .where('ShiftRequestStatusId', operator, sentToManager);
const toHandle = (viewer: Viewer) => forManager(viewer, '=');
/** Also what was withdrawn, or expired before she decided. */
const handled = (viewer: Viewer) => forManager(viewer, '!=');

// their counts and rows

const countOf = async (tab: Tab): Promise<number> =>
  (await tab.select((eb) => eb.fn.countAll<number>().as('count')).executeTakeFirstOrThrow()).count;

/** The shifts that are still to come stand first, the nearest on top; then the past ones, the latest on top. */
async function rowsOf(tab: Tab, { news }: Viewer, MaxRecords = 0) {
  // The first sort key is the start for a shift that has not ended, and null for a past one. On a
  // Wednesday, shifts of Monday, Tuesday, Thursday and Friday come out as Thursday, Friday,
  // Tuesday, Monday. A shift that is under way still belongs to the first group. The Id settles
  // equal starts, so a limited list keeps the same rows. A MaxRecords of 0 turns into -1, for a
  // list without a maximum.
  const rows = await tab
    .select(['Id', 'CreatedBy', 'UserId_Selected', 'StartDateTime', 'EndDateTime', 'ShiftRequestStatusId'])
    .orderBy(
      (eb) => eb.case().when('EndDateTime', '>', now()).then(eb.ref('StartDateTime')).end(),
      (order) => order.asc().nullsLast(),
    )
    .orderBy('StartDateTime', 'desc')
    .orderBy('Id')
    .limit(MaxRecords || -1)
    .execute();
  return rows.map((row) => {
    // Relies on each stored status being in the static list; an unknown one would fail here.
    const { Label, CSSClass } = ShiftRequestStatus.row(row.ShiftRequestStatusId)!;
    return {
      ...row,
      ShiftRequestId: row.Id,
      HasUnreadNotifications: news.includes(row.Id),
      ShiftRequestStatusLabel: Label,
      ShiftRequestStatusCSSClass: CSSClass,
    };
  });
}

/** The names are compared here: the database knows capitals of the plain letters only, and no accents. */
async function searched(tab: Tab, Keyword: string): Promise<Tab> {
  // A keyword of spaces alone counts as no search.
  if (!Keyword.trim()) return tab;
  // Only people who have a request in this tab are fetched and compared, not all users.
  const applicants = await db()
    .selectFrom('User')
    .where('Id', 'in', tab.select('CreatedBy'))
    .select(['Id', 'Name'])
    .execute();
  // An empty array disappears in flatMap, so this filters and picks the ids in one pass.
  const found = applicants.flatMap(({ Id, Name: Text }) =>
    Filter_ConditionFormat({ Text, Keyword }) ? Id : [],
  );
  return tab.where('CreatedBy', 'in', found);
}

async function withApplicants(
  tab: Tab,
  viewer: Viewer,
  wish: { SearchKeyword: string; MaxRecords?: number },
) {
  // The search narrows the query before the limit is applied, so MaxRecords counts matching rows
  // and not rows searched.
  const rows = await rowsOf(await searched(tab, wish.SearchKeyword), viewer, wish.MaxRecords);
  const people = await peopleBy(rows.map(({ CreatedBy }) => CreatedBy));
  // a photo is most of an answer, so each goes along once, with its owner's first row
  const photos = new Map([...people].map(([id, { BinaryData }]) => [id, BinaryData]));
  // Handing out a photo also removes it. If user 7 has three rows, the first carries the photo and
  // the other two an empty array, so the rows must be mapped in the order in which they are sent.
  const takePhoto = (id: number) => {
    const photo = photos.get(id) ?? new Uint8Array();
    photos.delete(id);
    return photo;
  };
  return rows.map((row) => ({
    ...row,
    UserName: nameIn(people, row.CreatedBy),
    UserAvatar: takePhoto(row.CreatedBy),
    IsSelected: row.UserId_Selected === viewer.userId,
  }));
}

// a colleague

serve(actions.Inbox_GetTotals, signedIn, async ({ StoreId }, caller) => {
  const viewer = await viewerOf(caller, StoreId);
  // The order of the tabs must match the order of the sums they are unpacked into.
  const [InboxSum, AvailableSum, NotAvailableSum] = await Promise.all(
    [inbox, available, notAvailable].map((tab) => countOf(tab(viewer))),
  );
  return { Totals: [{ InboxSum, AvailableSum, NotAvailableSum }] };
});
serve(actions.Inbox_GetRows, signedIn, async (wish, caller) => {
  const viewer = await viewerOf(caller, wish.StoreId);
  return { Rows: await withApplicants(inbox(viewer), viewer, wish) };
});
serve(actions.Available_GetPendingShiftRequests, signedIn, async (wish, caller) => {
  const viewer = await viewerOf(caller, wish.StoreId);
  // Accepted by the viewer, but not decided yet.
  const waiting = available(viewer).where('ShiftRequestStatusId', 'in', undecided);
  return { PendingShiftRequestStrList: await withApplicants(waiting, viewer, wish) };
});
serve(actions.Available_GetShiftRequests, signedIn, async (wish, caller) => {
  const viewer = await viewerOf(caller, wish.StoreId);
  // The exact complement of the pending list, so an accepted request stands in one of the two.
  const closed = available(viewer).where('ShiftRequestStatusId', 'not in', undecided);
  return { ShiftRequestStrList: await withApplicants(closed, viewer, wish) };
});
serve(actions.NotAvailable_GetRows, signedIn, async (wish, caller) => {
  const viewer = await viewerOf(caller, wish.StoreId);
  return { Rows: await withApplicants(notAvailable(viewer), viewer, wish) };
});

// the applicant

serve(actions.MyRequests_GetTotals, signedIn, async ({ StoreId }, caller) => {
  const viewer = await viewerOf(caller, StoreId);
  // A shift that ends at this very moment counts as archived: one side tests for later than now,
  // the other for now or earlier.
  const [RelevantSum, ArchiveSum] = [await countOf(own(viewer, false)), await countOf(own(viewer, true))];
  return { Totals: [{ RelevantSum, ArchiveSum }] };
});
serve(actions.MyRequests_GetMyShiftRequests, signedIn, async ({ StoreId, IsArchive, MaxRecords }, caller) => {
  const viewer = await viewerOf(caller, StoreId);
  // Requests that are with colleagues have their own handler below, which adds the answers.
  // Together the two lists make up the total of the tab.
  const others = own(viewer, IsArchive).where('ShiftRequestStatusId', '!=', sentToColleagues);
  return { MyShiftRequestStrList: await rowsOf(others, viewer, MaxRecords) };
});
serve(actions.MyRequests_GetSentToColleagues, signedIn, async ({ StoreId, IsArchive }, caller) => {
  const viewer = await viewerOf(caller, StoreId);
  const tab = own(viewer, IsArchive).where('ShiftRequestStatusId', '=', sentToColleagues);
  const staff = await staffOf(viewer.StoreId);
  // Answers of people who no longer work in the store are left out, so the counts show who could
  // still take the shift.
  const answers = await ShiftRequestUser.rows((q) =>
    q.where('ShiftRequestId', 'in', tab.select('Id')).where('UserId', 'in', staff),
  );
  // With two accepted, one pending and one rejected, the row shows 2 and 1; the rejection is not
  // reported.
  const count = (id: number, answer: number) =>
    answers.filter((one) => one.ShiftRequestId === id && one.ShiftRequestUserStatusId === answer).length;
  const MyShiftRequestTotalsList = (await rowsOf(tab, viewer)).map((row) => ({
    ...row,
    CountUsersAccepted: count(row.Id, ShiftRequestUserStatus.accepted),
    CountUsersPending: count(row.Id, ShiftRequestUserStatus.pending),
  }));
  return { MyShiftRequestTotalsList };
});

// the manager

serve(actions.Manager_GetTotals, signedIn, async ({ StoreId }, caller) => {
  // Through managerOf, so somebody who does not manage this store is stopped before anything is
  // counted.
  const viewer = await managerOf(caller, StoreId);
  const [InboxValueSum, AnsweredValueSum] = [await countOf(toHandle(viewer)), await countOf(handled(viewer))];
  return { Totals: [{ InboxValueSum, AnsweredValueSum }] };
});
serve(actions.ToHandle_GetRows, signedIn, async (wish, caller) => {
  const viewer = await managerOf(caller, wish.StoreId);
  return { Rows: await withApplicants(toHandle(viewer), viewer, wish) };
});
serve(actions.Handled_GetShiftRequests, signedIn, async (wish, caller) => {
  const viewer = await managerOf(caller, wish.StoreId);
  const rows = await withApplicants(handled(viewer), viewer, wish);
  // The flag has to follow the spread, as it replaces the one that rowsOf set from the news alone.
  const ManagerShiftRequestStrList = rows.map((row) => ({
    ...row,
    // what her badge does not count is not marked either
    HasUnreadNotifications:
      row.HasUnreadNotifications && !!ShiftRequestStatus.row(row.ShiftRequestStatusId)?.CountsForManagerInbox,
  }));
  return { ManagerShiftRequestStrList };
});
