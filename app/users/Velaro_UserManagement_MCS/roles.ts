import {
  OS_KOVA_Admin,
  OS_KOVA_Employee,
  OS_KOVA_ICT_Communication,
  OS_KOVA_Manager,
} from '#app/libraries/DOvuri_Lib/roles';
import { userHasRole } from '#app/platform';

/** Which of these roles the signed-in user holds; answers at once, also offline. */
export const JSRoles_CheckKOVARoles = () => ({
  IsAdmin: userHasRole(OS_KOVA_Admin),
  IsManager: userHasRole(OS_KOVA_Manager),
  IsEmployee: userHasRole(OS_KOVA_Employee),
  IsICT: userHasRole(OS_KOVA_ICT_Communication),
});
