/*
 * Binds the library's role check to one fixed role.
 */
import { CheckIfCurrentUserHasRole, OS_KOVA_Admin } from '#app/libraries/DOvuri_Lib/roles';

export const CheckIfCurrentUserIs_KOVAAdmin = (): boolean => CheckIfCurrentUserHasRole(OS_KOVA_Admin);
