/*
 * Declares the record shapes for applications and two static lists; the entries themselves are
 * defined elsewhere.
 */
import { boolean, integer, record, staticListRec, text } from '#app/platform';

export const ApplicationsRec = record('ApplicationsRec', {
  Id: integer,
  Label: text,
  OS_Label: text,
  Order: integer,
  Is_Active: boolean,
});
export const GlobalTypeRec = staticListRec('GlobalTypeRec');
export const FlowTypeRec = staticListRec('FlowTypeRec');
