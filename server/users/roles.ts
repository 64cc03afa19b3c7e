// Which roles a user holds. A user who has left, or holds none, has no session.
import { queryOver } from '../core/database';
import { askRoles } from '../core/sessions';
import { Role, User, User_Role } from './tables';

/** Identities of the user's roles; undefined for somebody who may not sign in. */
export async function rolesOf(userId: number): Promise<string[] | undefined> {
  const rows = await queryOver({ User, User_Role, Role })
    .selectFrom('User')
    .innerJoin('User_Role', 'User_Role.User_Id', 'User.Id')
    .innerJoin('Role', 'Role.Id', 'User_Role.Role_Id')
    .where('User.Id', '=', userId)
    .where('User.Is_Active', '=', true)
    .select('Role.Identity')
    .execute();
  return rows.length ? rows.map(({ Identity }) => Identity) : undefined;
}
askRoles(rolesOf);
