// Which parts of the planning a store offers in the app, worked out from its settings.
import { LocalUserStorePlanningFeaturesRec } from '#app/planning/Planning_MCS/records';
import { SyncStores } from '#app/planning/Planning_MCS/serverActions';
import { ApplicationName, PlanningSetting } from '#app/planning/Planning_MCS/staticLists';
import { CheckUserIsKOVAAdminOrManager } from '#app/planning/Planning_MCW/overview/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction } from '../core/database';
import { type Actor, isManagerIn, momentOf } from '../users/actor';
import { storeChanged, storeFor } from '../users/stores';
import { UserStore } from '../users/tables';
import { StorePlanningSetting, StorePlanningSettingHistory } from './tables';

/**
 * Keeps the planning settings of stores and turns them into the features that the app shows. A
 * change writes the present setting and a line of history, then reports the store as changed.
 * Reading goes through one calculation, whether for a single store or for all stores of a user.
 * Other code asks here which store a request is for, and is refused when that store does not offer
 * the feature.
 */
type Setting = ReturnType<typeof StorePlanningSetting.rec>;

export async function changePlanningSetting(actor: Actor, setting: Setting) {
  // StorePlanningSettingId is filled with the kind of setting, not with the id of a row. The date
  // is the actor's moment, so a change can be recorded as made in the past.
  const change = StorePlanningSettingHistory.rec({
    ...setting,
    StorePlanningSettingId: setting.PlanningSettingId,
    CreatedBy: actor.userId,
    CreatedOn: momentOf(actor),
  });
  // Setting and history are written together or not at all. The store is reported as changed after
  // that, so a failed write reports nothing.
  await transaction(async (within) => {
    await StorePlanningSetting.createOrUpdate(setting, within);
    await StorePlanningSettingHistory.create(change, within);
  });
  await storeChanged(setting.StoreId);
}

function featuresFrom(StoreId: number, settings: Setting[]) {
  // The store is compared too, because the rows may belong to several stores. A setting that is
  // absent or switched off gives 0, as if no application handled it.
  const handlerOf = (setting: number) =>
    settings.find((one) => one.StoreId === StoreId && one.PlanningSettingId === setting && one.Value)
      ?.ApplicationNameId ?? 0;
  // Names the application to go to instead, or 0 when there is none. With leave under the job app,
  // as in Amersfoort, leave is unavailable here and the job app's id is given; with no settings,
  // as in Bilthoven, it is unavailable and the id is 0.
  const elsewhere = (handler: number) => (handler === ApplicationName.velaro ? 0 : handler);
  const leave = handlerOf(PlanningSetting.leaveRequest);
  const shifts = handlerOf(PlanningSetting.shiftTakeOver);
  return LocalUserStorePlanningFeaturesRec({
    StoreId,
    IsLeaveRequestAvailable: leave === ApplicationName.velaro,
    LeaveRequestAppNameId: elsewhere(leave),
    IsShiftTakeOverAvailable: shifts === ApplicationName.velaro,
    ShiftTakeoverAppNameId: elsewhere(shifts),
    IsJobAppAvailable: handlerOf(PlanningSetting.jobApp) > 0,
    IsExtraAvailabilityAvailable: handlerOf(PlanningSetting.extraAvailability) > 0,
  });
}

export const featuresOf = async (storeId: number): Promise<LocalUserStorePlanningFeaturesRec> =>
  featuresFrom(storeId, await StorePlanningSetting.rows((q) => q.where('StoreId', '=', storeId)));

/** One row for each store that the user works for. */
export async function planningFeaturesFor(userId: number): Promise<LocalUserStorePlanningFeaturesRec[]> {
  const links = await UserStore.rows((q) => q.where('UserId', '=', userId).orderBy('StoreId'));
  // A user may be linked to a store more than once; the Set keeps one of each, still in the order
  // of StoreId.
  const storeIds = [...new Set(links.map(({ StoreId }) => StoreId))];
  const settings = await StorePlanningSetting.rows((q) => q.where('StoreId', 'in', storeIds));
  return storeIds.map((storeId) => featuresFrom(storeId, settings));
}

/**
 * The keys are the features that `storeOffering` can be asked about. Each must also be a field of
 * the features record, since it is looked up there by the same name.
 */
const missing = {
  IsLeaveRequestAvailable: 'Deze winkel regelt verlof niet in Velaro.',
  IsShiftTakeOverAvailable: 'Deze winkel regelt het overnemen van diensten niet in Velaro.',
  IsExtraAvailabilityAvailable: 'Deze winkel vraagt niet naar extra beschikbaarheid.',
};

/** The store that a request is for: the named one, or that of the session. */
export async function storeOffering(
  feature: keyof typeof missing,
  { userId, storeId = 0 }: Actor,
  wanted: number,
): Promise<number> {
  // The check is made on the store that was worked out, not on the one asked for, and that id is
  // returned; callers should save this one. Settings are read anew at each call, so switching a
  // feature off takes effect at once.
  const id = await storeFor({ userId, storeId }, wanted);
  if (!(await featuresOf(id))[feature]) throw new Refusal(missing[feature]);
  return id;
}

serve(SyncStores, signedIn, async (_, { userId }) => ({
  UserStorePlanningFeaturess: await planningFeaturesFor(userId),
}));

// The answer concerns the store of the session, not the other stores that the user works for.
serve(CheckUserIsKOVAAdminOrManager, signedIn, async (_, { userId, storeId }) => ({
  IsAdminOrManager: await isManagerIn(userId, storeId),
}));
