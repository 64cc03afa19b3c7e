// The six roles that decide what a signed-in user may do. Every module imports them from here.
import { type Role, userHasRole } from '#app/platform';

const library = '4NG8f82qhL-mUOz6B62UpQ';
const role = (roleName: string, own: string): Role => ({
  roleName,
  identity: `${library}*${own}`,
  exception: `DOvuri_Lib.Not${roleName}`,
});

export const OS_KOVA_HQ_Communication = role('OS_KOVA_HQ_Communication', 'kM5oeyZX1rgYKhsiX98B5g');
export const OS_KOVA_ICT_Communication = role('OS_KOVA_ICT_Communication', 'H67SCSgoLRGm5SfV_L31Ag');
export const OS_KOVA_Employee = role('OS_KOVA_Employee', 'EOQNqAwzWG-e0jxIzxHdCw');
export const OS_KOVA_Admin = role('OS_KOVA_Admin', 'bGCVTb_jN60aANEP6HLmgw');
export const OS_KOVA_Manager = role('OS_KOVA_Manager', '1Yb-bxrg-CFpnKozNk0b5Q');
export const OS_ZRB_Beheerder = role('OS_ZRB_Beheerder', 'aHcafIzT8SGlw_VvbfkMQQ');

/** Whether the signed-in user holds the role; answers at once, without the server. */
export const CheckIfCurrentUserHasRole = (Role: Role): boolean => userHasRole(Role);
