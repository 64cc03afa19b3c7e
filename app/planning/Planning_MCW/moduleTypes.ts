import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';

/** The modules whose pushes and notifications are the planning's. */
export const planningModuleTypes = [ModuleType.leaveRequest, ModuleType.shiftRequest, ModuleType.schedule];

/** The same as the notification list takes them. */
export const planningModuleTypeIdList = planningModuleTypes.map((ModuleTypeIdentifier) => ({
  ModuleTypeIdentifier,
}));
