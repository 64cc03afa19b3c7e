// What the blocks about taking over a shift read, and the manager's decision. The steps of applicant and
// colleagues stand in `Planning_MCS/requestActions.ts`.
import {
  boolean,
  dateTime,
  type Fields,
  integer,
  list,
  longInteger,
  outcome,
  serverModule,
  text,
  wrapper,
} from '#app/platform';
import { ShiftRequestRec, ShiftRequestUserCounterByStatusRec } from '../../Planning_MCS/records';
import * as shapes from '../records';

/**
 * The Planning_MCW actions below are made with this, the reads by way of fetchOf and the two
 * decisions directly.
 */
const action = serverModule('Planning_MCW', 10);
/**
 * Works in two steps: first the place of the block, then the name, inputs and outputs of the read.
 * That lets several reads of one block share the first step, as ofAvailable and ofOwnList do. The
 * type parameters keep the exact field shapes, so callers get typed inputs and results.
 */
const fetchOf =
  (at: string) =>
  <I extends Fields, O extends Fields>(name: string, inputs: I, outputs: O) =>
    action(name, 'Tq4sV1mXo8eJc0RkA7hWdg', inputs, outputs, { at, kind: 'DataAction' });

/**
 * These small shapes are spread into larger ones: page ends up with StoreId, SearchKeyword and
 * MaxRecords. A field added to store therefore reaches every input built on it, including search,
 * page and ownView.
 */
const request = { ShiftRequestId: longInteger };
const store = { StoreId: longInteger };
const search = { ...store, SearchKeyword: text };
const page = { ...search, MaxRecords: integer };
const persons = list(shapes.UserDisplayStrRec);
/**
 * Unlike persons, which is a bare list for the caller to name, this is a complete output with its
 * field Rows. Both selection blocks read Rows, so the managers and the available colleagues must
 * keep the same shape.
 */
const choices = { Rows: list(shapes.UserSelectStrRec) };

// making a request

export const Step1_GetShiftRequestById = serverModule('Velaro', 30)(
  'GetShiftRequestById',
  'b2NfY6uLw9pZs3KxE5rCvA',
  request,
  { List: list(wrapper('ShiftRequest', ShiftRequestRec)) },
  { at: 'PlanningShiftRequestFlow/ShiftRequestCreateStep1', kind: 'ScreenDataSet' },
);
/** Everybody who can be asked, with a tick for those who are in the request. */
export const AddCollega_GetCollegas = fetchOf('ShiftRequestFlow/WB_ShiftRequestAddCollega')(
  'GetCollegas',
  { ...request, ...store },
  { CollegasDisplayStrList: list(shapes.CollegasDisplayStrRec) },
);
/**
 * Shares its name with other reads in this module; the place given to fetchOf tells them apart, as
 * does the prefix of the constant.
 */
export const CheckDetail_GetShiftRequestById = fetchOf('ShiftRequestFlow/WB_ShiftRequestCheckDetail')(
  'GetShiftRequestById',
  request,
  { ShiftRequest: ShiftRequestRec },
);
export const ListCollegas_GetShiftRequestCollegas = fetchOf('ShiftRequestFlow/WB_ShiftRequestListCollegas')(
  'GetShiftRequestCollegas',
  request,
  { UserDisplayStrList: persons },
);

// one request

/** The manager, and the colleague who takes the shift over, are empty until there is one. */
const detail = {
  ...ShiftRequestRec.fields,
  Applicant: shapes.UserDisplayStrRec,
  Manager: shapes.UserDisplayStrRec,
  Selected: shapes.UserDisplayStrRec,
};
/**
 * Adds the availability flag to the common detail shape, with the fields of the request directly
 * in the result. The manager's read uses detail without the flag, so a change to detail affects
 * both.
 */
export const Detail_GetShiftRequestById = fetchOf('ShiftRequestDetailFlow/WB_ShiftRequestDetail')(
  'GetShiftRequestById',
  request,
  { ...detail, IsShiftTakeOverAvailable: boolean },
);
/**
 * Here the result is nested in a single record field, where the applicant's detail above has its
 * fields at the top level.
 */
export const Others_GetShiftRequestById = fetchOf(
  'ShiftRequestDetailFlow/WB_ShiftRequestOthersRequestDetailInfo',
)('GetShiftRequestById', request, { ShiftRequestDetailStr: shapes.ShiftRequestDetailStrRec });
export const Availability_GetShiftRequestById = fetchOf(
  'ShiftTakeOverRequest_OtherRequestFlow/WB_ShiftTakeOverRequest_Availability',
)('GetShiftRequestById', request, {
  ShiftTakeoverRequestStrDetailsStr: shapes.ShiftTakeoverRequestStrDetailsRec,
});

// its answers

export const Replies_GetNumberOfUsers = fetchOf(
  'ShiftRequest_WebBlockFlow/WB_ShiftRequestShowNumberOfReplies',
)('GetNumberOfUsersStatusByShiftRequestId', request, {
  ShiftRequestUserCounterByStatusList: list(ShiftRequestUserCounterByStatusRec),
});
export const Answers_GetRows = fetchOf('ShiftRequestDetailFlow/WB_DisplayUsersAnswers')('GetRows', request, {
  Rows: list(shapes.TextLongIntegerIntegerShiftRequestUserStatusIdentifierRecord),
});
/**
 * Narrows the answers to one status, so the rows can be plain persons without a status of their
 * own.
 */
export const AnswersByStatus_GetRows = fetchOf(
  'ShiftRequestDetailFlow/WB_DisplayUsersAnswersByShiftRequestUserStatusId',
)('GetRows', { ...request, ShiftRequestUserStatusId: integer }, { Rows: persons });

// the requests of colleagues

const requests = list(shapes.ShiftRequestStrRec);
/**
 * Two reads belong to this one block, so the place is bound once.
 */
const ofAvailable = fetchOf('ShiftRequestInboxFlow/WB_ShiftRequestInboxAvailable');
export const Inbox_GetTotals = fetchOf('ShiftRequestInboxFlow/WB_ShiftRequestInbox')('GetTotals', store, {
  Totals: list(shapes.LongIntegerLongIntegerLongIntegerRecord),
});
export const Inbox_GetRows = fetchOf('ShiftRequestInboxFlow/WB_ShiftRequestInboxInbox')('GetRows', page, {
  Rows: list(shapes.ShiftRequestInboxRec),
});
export const Available_GetPendingShiftRequests = ofAvailable('GetPendingShiftRequests', page, {
  PendingShiftRequestStrList: list(shapes.PendingShiftRequestStrRec),
});
/**
 * Takes search instead of page: this read has no MaxRecords, whereas the pending requests of the
 * same block do.
 */
export const Available_GetShiftRequests = ofAvailable('GetShiftRequests', search, {
  ShiftRequestStrList: requests,
});
export const NotAvailable_GetRows = fetchOf('ShiftRequestInboxFlow/WB_ShiftRequestInboxNotAvailable')(
  'GetRows',
  page,
  { Rows: requests },
);

// the own requests

const ofOwnList = fetchOf('ShiftRequest_MyRequestFlow/WB_ShiftTakeOverRequest_MyRequests_ListBlock');
/**
 * Common to both reads of the list block. IsArchive is a required part of it, also for the
 * requests sent to colleagues, which that block refreshes just outside the archive.
 */
const ownView = { ...store, IsArchive: boolean };
export const MyRequests_GetTotals = fetchOf('ShiftRequest_MyRequestFlow/WB_ShiftTakeOverRequest_MyRequests')(
  'GetTotals',
  store,
  { Totals: list(shapes.LongIntegerLongInteger1Record) },
);
/**
 * MaxRecords is added here alone, because this list grows while the one sent to colleagues is read
 * whole.
 */
export const MyRequests_GetMyShiftRequests = ofOwnList(
  'GetMyShiftRequests',
  { ...ownView, MaxRecords: integer },
  { MyShiftRequestStrList: list(shapes.MyShiftRequestStrRec) },
);
export const MyRequests_GetSentToColleagues = ofOwnList('GetMyShiftRequests_SentToCol2', ownView, {
  MyShiftRequestTotalsList: list(shapes.MyShiftRequestTotalsRec),
});
/**
 * Needs the request as well as the store, where the manager's choice of a colleague gets by with
 * the request.
 */
export const SelectManager_GetRows = fetchOf('ShiftRequest_MyRequestFlow/WB_ShiftRequestSelectManager')(
  'GetRows',
  { ...request, ...store },
  choices,
);
/**
 * The three fields besides the manager match the inputs of the date block by name. The summary
 * spreads them into it, so renaming one here means renaming it there.
 */
export const LastCheck_GetLastCheck = fetchOf(
  'ShiftRequest_MyRequestFlow/WB_ShiftRequestSendToManagerLastCheck',
)(
  'GetLastCheck',
  { ...request, UserId_Manager: integer },
  {
    UserDisplayStr: shapes.UserDisplayStrRec,
    StartDateTime: dateTime,
    EndDateTime: dateTime,
    Description: text,
  },
);

// the manager

const ofManager = (block: string) => fetchOf(`ShiftRequestManagerFlow/${block}`);
/**
 * The reads for the manager differ in block name within one flow, which ofManager puts in front.
 */
export const Manager_GetTotals = ofManager('WB_IncomingShiftRequestToHandle')('GetTotals', store, {
  Totals: list(shapes.LongIntegerLongIntegerRecord),
});
export const ToHandle_GetRows = ofManager('WB_IncomingShiftRequestToHandleInbox')('GetRows', page, {
  Rows: requests,
});
export const Handled_GetShiftRequests = ofManager('WB_IncomingShiftRequestAlreadyHandled')(
  'GetShiftRequestsByUserIdManager',
  page,
  { ManagerShiftRequestStrList: list(shapes.ManagerShiftRequestStrRec) },
);
/**
 * Reuses detail as it stands, so Manager and Selected may be empty records here too.
 */
export const Manager_GetShiftRequestById = ofManager('WB_ShiftRequestDetailManager')(
  'GetShiftRequestById',
  request,
  detail,
);
/** The colleagues who are available and still work in the store. */
export const ManagerUserSelect_GetRows = ofManager('WB_ShiftRequestDetailManagerUserSelect')(
  'GetRows',
  request,
  choices,
);

/**
 * Carries just the place, without the kind that the reads give. Approval and rejection come from
 * the same block and share it.
 */
const ofDecision = { at: 'ShiftRequestManagerFlow/WB_ShiftRequestDetailManagerBottom' };
/**
 * Besides the request it wants the UserId of a person, which the rejection below does without.
 * Both answer with the common outcome shape, so a caller can treat the two results alike.
 */
export const Wrapper_ShiftRequestManagerApprove = action(
  'Wrapper_ShiftRequestManagerApprove',
  'Hs7yD0qPn5GbU2xMf8LzeQ',
  { ...request, UserId: integer, ApplicationId: text },
  outcome,
  ofDecision,
);
export const Wrapper_ShiftRequestManagerReject = action(
  'Wrapper_ShiftRequestManagerReject',
  'Zc3oK9wRt1VjN6aYi4SuBw',
  { ...request, ApplicationId: text },
  outcome,
  ofDecision,
);
