/*
 * Checks that a local user has a name, answering instead of throwing.
 */
import type { LocalUserRec } from './records';

export function LocalUser_Validation({ Name }: LocalUserRec) {
  const Result = Name !== '';
  return { Result, ErrorMessage: Result ? '' : 'Local user name is mandatory.' };
}
