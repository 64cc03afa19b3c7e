/*
 * Checks the roles against a session read from a faked server, and the failure that belongs to a
 * missing role. The roles are taken from the module's own exports, so a new one joins the test by
 * itself.
 */
import { expect, test } from 'vitest';
import { type Role, roleFailure } from '#app/platform';
import { useTransport } from '#app/platform/calls/serverCall';
import { readSession } from '#app/platform/calls/session';
import * as library from './roles';

const { CheckIfCurrentUserHasRole, ...named } = library;
const roles: Role[] = Object.values(named);

test('an employee holds that role and none of the others', async () => {
  const outputs = { UserId: 1, Roles: [library.OS_KOVA_Employee.identity] };
  // Must be in place before `readSession` asks for the session.
  useTransport(async () => ({ status: 200, text: JSON.stringify({ outputs }) }));
  await readSession();
  expect(roles.filter(CheckIfCurrentUserHasRole)).toEqual([library.OS_KOVA_Employee]);
  // Fails when a role is added or dropped, so that such a change is deliberate.
  expect(roles).toHaveLength(6);
});

test('a missing role is named', () => {
  expect(roleFailure(library.OS_KOVA_Admin)).toMatchObject({
    exception: 'DOvuri_Lib.NotOS_KOVA_Admin',
    message: 'OS_KOVA_Admin role required',
  });
});
