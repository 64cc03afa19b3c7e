// Who does something, and whether that person may.
import { OS_KOVA_Admin, OS_KOVA_Manager } from '#app/libraries/DOvuri_Lib/roles';
import { type DateTime, now } from '#app/platform';
import { type Caller, Refusal } from '../core/actions';
import { rolesOf } from './roles';
import { worksIn } from './stores';

/** A caller, or somebody of the demonstration, who did it earlier: `at`. */
export type Actor = Pick<Caller, 'userId'> & Partial<Pick<Caller, 'storeId'>> & { at?: DateTime };

export const momentOf = ({ at }: Actor): DateTime => at ?? now();

export async function isManagerIn(userId: number, storeId: number): Promise<boolean> {
  const roles = (await rolesOf(userId)) ?? [];
  const manages = [OS_KOVA_Manager, OS_KOVA_Admin].some(({ identity }) => roles.includes(identity));
  return manages && worksIn(userId, storeId);
}

export async function mustManage(userId: number, storeId: number) {
  if (!(await isManagerIn(userId, storeId)))
    throw new Refusal('Alleen een leidinggevende van deze winkel mag dit.');
}
