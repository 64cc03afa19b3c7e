// A role is known by its identity: the library's identifier, "*", its own identifier. Modules that declare the
// same role share this one value.
import { RoleException } from '../failures';

export interface Role {
  readonly roleName: string;
  readonly identity: string;
  readonly exception: string;
}

export const roleFailure = (role: Role) =>
  new RoleException(role.exception, `${role.roleName} role required`);
