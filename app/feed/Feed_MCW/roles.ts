// The roles that the feed asks about; every check answers at once, also offline.
import {
  CheckIfCurrentUserHasRole,
  OS_KOVA_Admin,
  OS_KOVA_Employee,
  OS_KOVA_ICT_Communication,
  OS_KOVA_Manager,
} from '#app/libraries/DOvuri_Lib/roles';

export const CheckIfCurrentUserIs_KOVAAdmin = () => CheckIfCurrentUserHasRole(OS_KOVA_Admin);
export const CheckIfCurrentUserIs_KOVAManager = () => CheckIfCurrentUserHasRole(OS_KOVA_Manager);
export const CheckIfCurrentUserIs_KOVAEmployee = () => CheckIfCurrentUserHasRole(OS_KOVA_Employee);
export const CheckIfCurrentUserIs_KOVAICTCommunication = () =>
  CheckIfCurrentUserHasRole(OS_KOVA_ICT_Communication);

/** Decides for the store what happens to a post that waits for it. */
export const managesStore = () => CheckIfCurrentUserIs_KOVAAdmin() || CheckIfCurrentUserIs_KOVAManager();
