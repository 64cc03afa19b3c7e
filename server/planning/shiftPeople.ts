// The people around a shift request: who can take part in a store, and how they are shown.
import { OS_KOVA_Admin, OS_KOVA_Employee, OS_KOVA_Manager } from '#app/libraries/DOvuri_Lib/roles';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { UserDisplayStrRec } from '#app/planning/Planning_MCW/records';
import type { Role as AppRole } from '#app/platform';
import { queryOver } from '../core/database';
import { outOfOfficeTexts } from '../settings/outOfOffice';
import { nameIn, peopleBy } from '../users/people';
import { Department, Role, User, User_Role, UserStore } from '../users/tables';

async function holdersIn(StoreId: number, roles: AppRole[]): Promise<number[]> {
  const identities = roles.map(({ identity }) => identity);
  const found = await queryOver({ UserStore, User, User_Role, Role })
    .selectFrom('UserStore')
    .innerJoin('User', 'User.Id', 'UserStore.UserId')
    .innerJoin('User_Role', 'User_Role.User_Id', 'User.Id')
    .innerJoin('Role', 'Role.Id', 'User_Role.Role_Id')
    .where('UserStore.StoreId', '=', StoreId)
    .where('User.Is_Active', '=', true)
    .where('Role.Identity', 'in', identities)
    .select('User.Id')
    .distinct()
    .execute();
  return found.map(({ Id }) => Id);
}

/** Who works in the store now and has the planning in the app. */
export const staffOf = (StoreId: number) =>
  holdersIn(StoreId, [OS_KOVA_Employee, OS_KOVA_Manager, OS_KOVA_Admin]);
export const managersOf = (StoreId: number) => holdersIn(StoreId, [OS_KOVA_Manager, OS_KOVA_Admin]);

/** Those of them who work in the store now, each with their department there. */
async function departmentsIn(StoreId: number, userIds: number[]): Promise<Map<number, string>> {
  const found = await queryOver({ UserStore, Department })
    .selectFrom('UserStore')
    .leftJoin('Department', 'Department.Id', 'UserStore.DepartmentId')
    .where('UserStore.StoreId', '=', StoreId)
    .where('UserStore.UserId', 'in', userIds)
    .select(['UserStore.UserId', 'Department.Name'])
    .execute();
  return new Map(found.map(({ UserId, Name }) => [UserId, Name ?? '']));
}

/** Answers how each of these people is shown in a store; nobody, the null identifier, is an empty person. */
export async function personsFor(
  StoreId: number,
  userIds: number[],
): Promise<(UserId: number) => UserDisplayStrRec> {
  const [people, departments] = [await peopleBy(userIds), await departmentsIn(StoreId, userIds)];
  const away = await outOfOfficeTexts([...departments.keys()]);
  return (UserId) =>
    UserDisplayStrRec({
      UserId,
      UserName: UserId ? nameIn(people, UserId) : '',
      Avatar: people.get(UserId)?.BinaryData,
      Department: departments.get(UserId),
      OutOfOfficeMessage: away.find((one) => one.UserId === UserId)?.OutOfOfficeMessage,
    });
}

export const personsByName = async (StoreId: number, userIds: number[]): Promise<UserDisplayStrRec[]> =>
  userIds.map(await personsFor(StoreId, userIds)).sort(byName(({ UserName }) => UserName));
