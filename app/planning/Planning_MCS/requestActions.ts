// What people do with the planning: ask for leave, have a shift taken over, offer to work extra. Screens call
// these, each at the address of the screen or block that it belongs to.
import { dateTime, integer, list, longInteger, outcome, serverModule, text } from '#app/platform';
import { RequestDateSelectionRec, ShiftRequest_User_CreateRec, ShiftRequestRec } from './records';

const fromBlock = serverModule('Planning_MCW', 10);
const fromScreen = serverModule('Velaro', 30);

const leaveRequest = { LeaveRequestId: longInteger };
const shiftRequest = { ShiftRequestId: longInteger };

// leave

/** Saves a request, which is a draft until it is sent; 0 makes a new one. */
export const Wrapper_LeaveRequestCreateOrUpdate_Minimum = fromScreen(
  'Wrapper_LeaveRequestCreateOrUpdate_Minimum',
  'pU7MHJOQBob1qpyQZ0CKa2',
  { LeaveRequestId_Input: longInteger, StoreId: longInteger, RequestDateSelectionRec },
  { ...leaveRequest, ...outcome },
  { at: 'PlanningLeaveRequestFlow/LeaveRequestCreateStep1' },
);
/** Sends a saved request to the store. */
export const WrapperClient_UpdateMyLeaveRequest_New = fromScreen(
  'WrapperClient_UpdateMyLeaveRequest_New',
  'm+ZMOc9t4mo6SpUCnYhL4x',
  leaveRequest,
  outcome,
  { at: 'PlanningLeaveRequestFlow/LeaveRequestCheck' },
);
export const LeaveRequest_Withdraw = fromBlock(
  'LeaveRequest_Withdraw',
  'a+B1pQfVnoMEQ3hBw8tpxE',
  leaveRequest,
  outcome,
  { at: 'WebblockFlow/WB_WithDrawLeaveRequest' },
);
export const Wrapper_LeaveRequestReadNotification = fromBlock(
  'Wrapper_LeaveRequestReadNotification',
  'Kuu0BbVE6MPrAGA6+sJTVH',
  leaveRequest,
  outcome,
  {
    at: 'LeaveRequestFlow/WB_LeaveRequestDetail',
    alsoAt: [
      'screenservices/Planning_MCW/MainFlow/WB_FunctionNotSupported/ActionWrapper_LeaveRequestReadNotification',
    ],
  },
);

// extra availability

export const Wrapper_CreateOrUpdateAvailability = fromBlock(
  'Wrapper_CreateOrUpdateAvailability',
  'Oz75QWdjK9vo+VsWwHEKEV',
  {
    AvailabilityId: longInteger,
    StoreId: longInteger,
    RequestTypeId: integer,
    StartDateTime: dateTime,
    EndDateTime: dateTime,
    Description: text,
    AvailabilityStatusId: integer,
  },
  { ...outcome, AvailabilityId_Updated: longInteger },
  { at: 'Availability/AvailabilitySubmit' },
);
export const Availability_Delete = fromBlock(
  'Availability_Delete',
  '+qI4FJP9x_sQCZACud05H6',
  { AvailabilityId: longInteger },
  outcome,
  { at: 'Availability/WB_WithDrawExtraAvailability' },
);

// rosters

export const Wrapper_ScheduleReadNotification = fromBlock(
  'Wrapper_ScheduleReadNotification',
  'J3yV1ZSeUsJT5bNcKrPPCL',
  { WeeklyTimetableId: longInteger },
  outcome,
  { at: 'ScheduleFlow/WB_ScheduleView' },
);

// taking over a shift, in the order of its steps

/** Saves the shift; a request without an `Id` is a new one. */
export const WrapperClient_ShiftRequestStep1 = fromScreen(
  'WrapperClient_ShiftRequestStep1',
  'p+NRfdvuJ_+yjrRXZVdXPV',
  { ShiftRequestRec },
  { ...shiftRequest, ...outcome },
  { at: 'PlanningShiftRequestFlow/ShiftRequestCreateStep1' },
);
/** Saves whom the request is for. */
export const Wrapper_ShiftRequestUserStep2 = fromScreen(
  'Wrapper_ShiftRequestUserStep2',
  'D7t1TCh_Pd2qTPKDPYOYtg',
  {
    StoreId: longInteger,
    ...shiftRequest,
    ShiftRequestUserCreateList: list(ShiftRequest_User_CreateRec),
  },
  outcome,
  { at: 'PlanningShiftRequestFlow/ShiftRequestCreateStep2' },
);
export const WrapperClient_ShiftRequestSentToColleagues = fromScreen(
  'WrapperClient_ShiftRequestSentToColleagues',
  'F87qMfsBEuZm_AM7UXbqEX',
  { ShiftRequestId_Input: longInteger },
  { ...shiftRequest, ...outcome },
  { at: 'PlanningShiftRequestFlow/ShiftRequestCreateStep3' },
);
/** A colleague's answer. */
export const Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser = fromBlock(
  'Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser',
  'zTrtNlCXbW19zBTOzdu8ZZ',
  { ShiftRequestUserid: longInteger, ShiftRequestUserStatusId: integer, ApplicationId: text },
  outcome,
  { at: 'ShiftTakeOverRequest_OtherRequestFlow/WB_ShiftTakeOverRequest_SetReject' },
);
export const Wrapper_ShiftRequestSentToManager = fromScreen(
  'Wrapper_ShiftRequestSentToManager',
  'rUdyh8KrbmS_ORVd0sWXsM',
  { ApplicationId: text, ShiftRequestId_Input: longInteger, UserId_Manager: integer },
  { ...shiftRequest, ...outcome },
  { at: 'PlanningShiftRequestFlow/ShiftRequestSelectManagerLastCheck' },
);
export const Wrapper_ShiftRequestWithDraw = fromBlock(
  'Wrapper_ShiftRequestWithDraw',
  'ovX9wjC3G+mrDlu+XyxQuC',
  shiftRequest,
  outcome,
  { at: 'ShiftRequest_MyRequestFlow/WB_ShiftRequestWithDrawMyRequest' },
);
export const Wrapper_ShiftRequestReadNotification = fromBlock(
  'Wrapper_ShiftRequestReadNotification',
  '4XgQhbFWPPIr_6TOe4RZ4T',
  shiftRequest,
  outcome,
  {
    at: 'ShiftRequestDetailFlow/WB_ShiftRequestDetail',
    alsoAt: [
      'screenservices/Planning_MCW/MainFlow/WB_FunctionNotSupported/ActionWrapper_ShiftRequestReadNotification',
    ],
  },
);
/** The same for the manager, who gets the new count of the store with it. */
export const Wrapper_ShiftRequestReadNotificationAndCount = fromBlock(
  'Wrapper_ShiftRequestReadNotificationAndCount',
  'nU1OWhOxPP+Ewd3C_mgey+',
  { ...shiftRequest, StoreId: longInteger },
  { CountManager: integer, ...outcome },
  { at: 'ShiftRequestManagerFlow/WB_ShiftRequestDetailManager' },
);
export const Counter_GetTotalShiftRequest = fromBlock(
  'Counter_GetTotalShiftRequest',
  'wK2_f7Zq0mXbT4uRj+Y9sE',
  { StoreId: longInteger },
  { CountInbox: integer, CountMyShiftRequests: integer, CountManager: integer, TotalCount: integer },
);
