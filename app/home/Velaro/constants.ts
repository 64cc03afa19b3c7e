// Fixed values, and small actions that answer at once.
import { isVisible } from '#app/platform/phone/visibility';
import { variables } from './variables';

/** The names by which the server's modules know this app and its desktop sister. */
export const CONST_ApplicationName = () => 'Velaro';
export const CONST_DesktopApplicationName = () => 'KOVA';
/** Between two reports that the user is online. */
export const CONST_Milliseconds = () => 30_000;
export const CONST_NumberRecordsPerPageNotificationList = () => 20;

export const CheckAppInForeground = isVisible;

/** Fails on an escape that is not one; a "+" stays as it is. */
export const URL_Decode = (EncodedURL: string): string => decodeURIComponent(EncodedURL);

export const Format_MessageSwitchingToStoreInSession = () =>
  `Je bent overgeschakeld naar “${variables.SelectedStoreName}”`;

export const MenuItem_GetClass = ({ MenuItemId_Selected = 0, MenuItemId_Current = 0 }) =>
  MenuItemId_Selected === MenuItemId_Current ? 'active' : '';
