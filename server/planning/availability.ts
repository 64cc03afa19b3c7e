// Extra availability: an employee tells a store when more work is welcome.
import type { AvailabilityRec } from '#app/planning/Planning_MCS/records';
import {
  Availability_Delete,
  Wrapper_CreateOrUpdateAvailability,
} from '#app/planning/Planning_MCS/requestActions';
import { AvailabilityStatus } from '#app/planning/Planning_MCS/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction } from '../core/database';
import { type Actor, momentOf } from '../users/actor';
import { storeOffering } from './features';
import { spanOf } from './span';
import { Availability } from './tables';

type Wish = Omit<AvailabilityRec, 'AvailabilityStatusId' | 'CreatedOn'>;

/** Saves an availability and answers its id; 0 makes a new one. */
export async function saveAvailability(actor: Actor, { Id, StoreId: wantedStore, ...selection }: Wish) {
  const { userId: UserId } = actor;
  const StoreId = await storeOffering('IsExtraAvailabilityAvailable', actor, wantedStore);
  const wish = { StoreId, ...spanOf(selection, momentOf(actor)) };
  if (Id) {
    if (!(await Availability.update(wish, { Id, UserId }))) throw notYours();
    return Id;
  }
  return transaction(async (within) => {
    // the same time twice says nothing new: the phone may have missed the answer
    const own = await Availability.rows((q) => q.where('UserId', '=', UserId), within);
    const same = own.find((one) => Availability.rec.equal(one, { ...one, ...wish }));
    if (same) return same.Id;
    const row = { ...wish, UserId, AvailabilityStatusId: AvailabilityStatus.submitted };
    return Availability.create(Availability.rec({ ...row, CreatedOn: momentOf(actor) }), within);
  });
}

const notYours = () => new Refusal('Deze beschikbaarheid is er niet, of is niet van jou.');

serve(Wrapper_CreateOrUpdateAvailability, signedIn, async ({ AvailabilityId: Id, ...wish }, caller) => ({
  AvailabilityId_Updated: await saveAvailability(caller, { Id, ...wish }),
}));

serve(Availability_Delete, signedIn, async ({ AvailabilityId: Id }, { userId: UserId }) => {
  const isOthers = await Availability.count((q) => q.where('Id', '=', Id).where('UserId', '!=', UserId));
  if (isOthers) throw notYours();
  // one that is gone already was withdrawn before
  await Availability.delete({ Id, UserId });
  return {};
});
