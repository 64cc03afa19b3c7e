// The people and stores of the demonstration. Made once, when the data folder is new; tests use them too.
import { readFile } from 'node:fs/promises';
import {
  OS_KOVA_Admin,
  OS_KOVA_Employee,
  OS_KOVA_HQ_Communication,
  OS_KOVA_ICT_Communication,
  OS_KOVA_Manager,
  OS_ZRB_Beheerder,
} from '#app/libraries/DOvuri_Lib/roles';
import { type Role as AppRole, addDays, now, nullDate, today } from '#app/platform';
import { DepartmentRec } from '#app/users/UserManagement_CS/storeRecords';
import { acceptConditions } from './profile';
import './roles';
import { setStoresOf } from './stores';
import { ConditionsVersion, Department, Role, Store, User, User_Role, UserPhoto } from './tables';

/**
 * These numbers must follow the order of `stores` below: the rows are created with id 0 and get
 * their number from the database in turn. The same holds for the departments and
 * `departmentNames`.
 */
export const demoStores = { utrecht: 1, amersfoort: 2, bilthoven: 3, zeist: 4 };
export const demoDepartments = { wonen: 1, kassa: 2, verlichting: 3, kantoor: 4 };
/**
 * Numbered by place in `people`, where the first person becomes user 1.
 */
export const demoUsers = {
  sanne: 1,
  jamila: 2,
  daan: 3,
  peter: 4,
  emre: 5,
  lotte: 6,
  naomi: 7,
  ruben: 8,
  mila: 9,
  lin: 10,
};

const { utrecht, amersfoort, bilthoven, zeist } = demoStores;
const { wonen, kassa, verlichting, kantoor } = demoDepartments;
const stores = [
  { Name: 'VORA Utrecht Centrum', ExternalId: '3101', City: 'Utrecht' },
  { Name: 'VORA Amersfoort Vathorst', ExternalId: '3114', City: 'Amersfoort' },
  { Name: 'VORA Bilthoven', ExternalId: '3120', City: 'Bilthoven' },
  { Name: 'VORA Zeist Slotlaan', ExternalId: '3126', City: 'Zeist' },
];
const departmentNames = ['Wonen', 'Kassa en service', 'Verlichting', 'Hoofdkantoor'];
/**
 * A role's place here, plus one, is taken as its id in the database, so the order of creation must
 * be the same.
 */
const roles = [
  OS_KOVA_Employee,
  OS_KOVA_Manager,
  OS_KOVA_Admin,
  OS_KOVA_ICT_Communication,
  OS_KOVA_HQ_Communication,
  OS_ZRB_Beheerder,
];

interface Person {
  name: string;
  roles?: AppRole[];
  /** Store and department, in pairs. */
  stores: [number, number][];
  /**
   * The number in the picture's file name, not the user's: user 7 has picture 6. Left out, there
   * is no photo.
   */
  avatar?: number;
  /**
   * Such a person has not done the onboarding or accepted the conditions.
   */
  isNew?: boolean;
  age?: number;
}
const employee = OS_KOVA_Employee;
const people: Person[] = [
  {
    name: 'Sanne Vermeer',
    stores: [
      [utrecht, wonen],
      [amersfoort, wonen],
      [bilthoven, kassa],
      [zeist, verlichting],
    ],
    avatar: 1,
  },
  { name: 'Jamila Bakkali', roles: [employee, OS_KOVA_Manager], stores: [[utrecht, wonen]], avatar: 2 },
  { name: 'Daan Visser', stores: [[utrecht, wonen]], avatar: 3 },
  { name: 'Peter de Wit', roles: [employee, OS_KOVA_Manager], stores: [[utrecht, kassa]], avatar: 4 },
  { name: 'Emre Yildiz', stores: [[utrecht, kassa]], avatar: 5 },
  { name: 'Lotte Kuiper', roles: [employee, OS_KOVA_HQ_Communication], stores: [[utrecht, kantoor]] },
  {
    name: 'Naomi Plein-van den Nieuwenhuijzen',
    roles: [employee, OS_KOVA_Admin],
    stores: [[utrecht, kantoor]],
    avatar: 6,
  },
  { name: 'Ruben Hofstra', roles: [OS_KOVA_ICT_Communication], stores: [[utrecht, kantoor]], avatar: 8 },
  { name: 'Mila Bos', stores: [[utrecht, verlichting]], isNew: true, age: 15 },
  { name: 'Lin Tan', stores: [], avatar: 7 },
];

/**
 * The same user gets the same id on every run: 7 ends in 000000000007. Padding to 12 digits keeps
 * the form of a UUID.
 */
const directoryId = (userId: number) => `00000000-0000-4000-8000-${String(userId).padStart(12, '0')}`;

async function makePerson(
  { name, roles: held = [employee], stores, avatar, isNew = false, age }: Person,
  Id: number,
) {
  // User 1 gets a number ending in 5601, and odd ids have theirs public. An age is counted in
  // years of 366 days, so 15 gives 5490 days, just past the fifteenth birthday whatever the leap
  // years.
  await User.create({
    Id,
    Name: name,
    Username: `${name.toLowerCase().replaceAll(' ', '.')}@vora.test`,
    Is_Active: true,
    DirectoryId: directoryId(Id),
    PhoneNumber: `06 1234 56${String(Id).padStart(2, '0')}`,
    IsPhoneNumberPublic: Id % 2 === 1,
    HasDoneMobileOnboarding: !isNew,
    BirthDate: age ? addDays(today(), -366 * age) : nullDate,
  });
  // The second role in the list gets id 2. A role that is not in `roles` would give 0, so anything
  // used in `people` must be listed there.
  for (const role of held) await User_Role.create({ Id: 0, User_Id: Id, Role_Id: roles.indexOf(role) + 1 });
  if (!isNew) await acceptConditions(Id);
  if (avatar) {
    // Found relative to this module, so the folder in which the process was started makes no
    // difference.
    const Content = await readFile(new URL(`../demo/art/avatar-${avatar}.jpg`, import.meta.url));
    await UserPhoto.create({ UserId: Id, Content, MimeType: 'image/jpeg', ChangedOn: now() });
  }
  await setStoresOf(Id, stores);
}

/**
 * Roles, stores, departments and the conditions come first, because making a person refers to
 * them. Rows are awaited one by one, which keeps their numbers in the order of the lists.
 */
export async function makeDemoUsers() {
  for (const { roleName, identity } of roles)
    await Role.create({ Id: 0, Name: roleName, Identity: identity });
  for (const store of stores) await Store.create({ Id: 0, ...store });
  for (const Name of departmentNames)
    await Department.create(
      DepartmentRec({ Name, ExternalId: Name.slice(0, 3).toUpperCase(), CreatedOn: now() }),
    );
  await ConditionsVersion.create({ Id: 0, PublishedOn: now() });
  for (const [i, person] of people.entries()) await makePerson(person, i + 1);
}
