// Fixed texts, numbers and times of the planning's blocks.
import { dutchToday, joinDutchDateTime } from '#app/libraries/DOvuri_Lib/dates';
import type { DateTime } from '#app/platform';

/**
 * A function and not a value, so that the day is taken anew at each call and stays right past
 * midnight.
 */
export const CONST_CurrentDateTime0Hours = (): DateTime => joinDutchDateTime(dutchToday(), '00:00:00');
/**
 * The start of the last minute: a moment at 23:59:30 already lies after it.
 */
export const CONST_CurrentDateTime23Hours = (): DateTime => joinDutchDateTime(dutchToday(), '23:59:00');

/** The ids of the forms' time inputs. */
export const CONST_StartTimePlaceHolder = () => 'Input_StartTime';
/**
 * The date forms give their time inputs these ids and also find the inputs by them.
 */
export const CONST_EndTimePlaceHolder = () => 'Input_EndTime';

export const CONST_GetEmptyDescription = () => 'Geen';
/**
 * The same function, so a change of the text above changes this one too.
 */
export const CONST_NoDescription = CONST_GetEmptyDescription;
export const CONST_ShiftRequestManagerLabel = () => 'Leidinggevende';
export const CONST_ShiftRequestSentToColleaguesStatus = () =>
  'Verzoek nog niet ingediend bij leidinggevende.';
export const CONST_ShiftRequestSentToManagerStatus = () => 'Ingediend bij leidinggevende';

export const CONST_GetSearchBarSize = () => '76px';
/**
 * User_IsUnderAge tests for less than this, so someone of exactly 16 is not under age.
 */
export const CONST_GetUnderAge = () => 16;
export const CONST_MaxCharForDepartments = () => 30;
export const CONST_NumberLeaveRequestsPerPage = () => 10;
export const CONST_NumberNotificationToDisplayOnHomePage = () => 2;
