/*
 * Declares what the leave lists, the detail and the request form ask of the server. Each action
 * pairs a server name and a key with typed inputs and outputs, and names the block it belongs to.
 * The detail and the form both use the server name `GetLeaveRequestById`, in different modules,
 * hence the second export name.
 */
import { LeaveRequestStatusRec, RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import {
  binary,
  boolean,
  dateTime,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  serverModule,
  text,
} from '#app/platform';
import { BooleanLeaveRequestLeaveRequestStatusRecord, LongIntegerLongInteger2Record } from '../records';

const action = serverModule('Planning_MCW', 10);
/**
 * `of('WB_LeaveRequestList')` gives `at: 'LeaveRequestFlow/WB_LeaveRequestList'`; the form's
 * action lies in another flow and writes its place out.
 */
const of = (block: string) => ({ at: `LeaveRequestFlow/${block}`, kind: 'DataAction' }) as const;

export const GetLeaveTotals = action(
  'GetTotals',
  'Tg4yN7bLw2QeK9xAc6HsUQ',
  { StoreId: longInteger },
  { Totals: LongIntegerLongInteger2Record },
  of('WB_LeaveRequestList'),
);
/**
 * There is a limit but no offset: who wants more rows asks for a longer list, say 40 after 20, and
 * gets the first ones again.
 */
export const GetLeaveRows = action(
  'GetRows',
  'pE8uJ3rZf5MdY1nWi0CoSg',
  { StoreId: longInteger, IsArchive: boolean, MaxRecords: integer },
  { Rows: list(BooleanLeaveRequestLeaveRequestStatusRecord) },
  of('WB_LeaveRequestListBlock'),
);

/** What a manager wrote with a decision. */
export const ReactionStrRec = record('ReactionStrRec', {
  Id: longInteger,
  UserName: text,
  UserAvatar: binary,
  Comment: text,
  CreatedOn: dateTime,
});
export type ReactionStrRec = RecordOf<typeof ReactionStrRec>;

export const GetLeaveRequestById = action(
  'GetLeaveRequestById',
  'Wc2kX6vGa8RtB4mFy7LpDw',
  { LeaveRequestId: longInteger },
  {
    CreatedOn: dateTime,
    LeaveRequestStatusRec,
    RequestDateSelectionRec,
    Reactions: list(ReactionStrRec),
    /** The request's store no longer handles leave in this app. */
    IsNotSupported: boolean,
  },
  of('WB_LeaveRequestDetail'),
);

/** For the form: a saved draft, or an empty selection for a new request. */
export const GetLeaveDraftById = serverModule('Velaro', 30)(
  'GetLeaveRequestById',
  'n9HqD5sOe1VzU7gJk3TbIA',
  { LeaveRequestId: longInteger },
  { RequestDateSelectionRec },
  { at: 'PlanningLeaveRequestFlow/LeaveRequestCreateStep1', kind: 'DataAction' },
);
