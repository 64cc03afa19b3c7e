/*
 * Holds the fixed choices of the planning with the Dutch labels that go with them. Small helper
 * functions build the entries of the longer lists, so that related fields are filled in one way. A
 * list gives a number for each key, which is how a leave status refers to its group; the group
 * list therefore has to be built before the status list.
 */
import { staticList } from '#app/platform';

export const RequestType = staticList({
  day: { Label: 'Hele dag' },
  partOfDay: { Label: 'Deel van de dag' },
  period: { Label: 'Periode' },
});

export const AvailabilityStatus = staticList({ submitted: { Label: 'Doorgegeven' } });

export const LeaveRequestStatusGroup = staticList({
  open: { Label: 'Aangevraagd' },
  closed: { Label: 'Archief' },
});

/**
 * The `&&` keeps the class empty when `look` is empty, instead of leaving a prefix with nothing
 * behind it. With `new` it becomes `tag--leave-request-tag-status-new`.
 */
const leave = (Label: string, look: string, group: number) => ({
  Label,
  CSSClass: look && `tag--leave-request-tag-status-${look}`,
  LeaveRequestStatusGroupId: group,
  ColorCode: '',
});
const { open, closed } = LeaveRequestStatusGroup;

/** A draft is saved and not sent yet. */
export const LeaveRequestStatus = staticList({
  draft: leave('Concept', '', open),
  submitted: leave('Aangevraagd', 'new', open),
  accepted: leave('Goedgekeurd', 'accepted', closed),
  rejected: leave('Afgewezen', 'rejected', closed),
  external: leave('Elders afgehandeld', 'external', closed),
  cancelled: leave('Ingetrokken', 'cancelled', closed),
  automaticallyCancelled: leave('Verlopen', 'automatically-cancelled', closed),
});

/**
 * `isSent` fills three flags at once, so those cannot differ within a status; only the manager's
 * inbox is set apart.
 */
const shift = (Label: string, look: string, isSent: boolean, managerSees: boolean) => ({
  Label,
  CSSClass: look && `tag--shift-request-tag-status-${look}`,
  UsedInCounters: isSent,
  CountsForInbox: isSent,
  CountsForMyShiftRequest: isSent,
  CountsForManagerInbox: managerSees,
  ColorCode: '',
});

/**
 * For example, `sentToColleagues` passes true and false: it counts for the inbox and for one's own
 * requests, but not for the manager.
 */
export const ShiftRequestStatus = staticList({
  draft: shift('Concept', '', false, false),
  sentToColleagues: shift('Bij collega’s', '', true, false),
  sentToManager: shift('Bij leidinggevende', 'senttomanager', true, true),
  accepted: shift('Goedgekeurd', 'accepted', true, false),
  rejected: shift('Afgewezen', 'rejected', true, false),
  cancelled: shift('Ingetrokken', 'cancelled', true, true),
  automaticallyCancelled: shift('Verlopen', 'automatically-cancelled', true, false),
});

/**
 * `Order` is given by hand because it departs from the order of declaration: `pending` is declared
 * first but has 3, behind `accepted` with 1 and `rejected` with 2.
 */
const answer = (DisplayText: string, Order: number) => ({ Label: DisplayText, DisplayText, Order });

/** A colleague's answer; in lists those who can come stand first. */
export const ShiftRequestUserStatus = staticList({
  pending: answer('Nog niet gereageerd', 3),
  accepted: answer('Beschikbaar', 1),
  rejected: answer('Niet beschikbaar', 2),
});

/** What a store can switch on. */
export const PlanningSetting = staticList({
  leaveRequest: {
    Label: 'Verlof aanvragen',
    Description: 'Medewerkers vragen hun verlof aan in een app.',
    DefaultValue: false,
  },
  shiftTakeOver: {
    Label: 'Diensten overnemen',
    Description: 'Medewerkers vragen collega’s om een dienst over te nemen.',
    DefaultValue: false,
  },
  jobApp: {
    Label: 'Job-app',
    Description: 'De winkel werkt met de job-app.',
    DefaultValue: false,
  },
  extraAvailability: {
    Label: 'Extra beschikbaarheid',
    Description: 'Medewerkers geven door wanneer zij extra kunnen werken.',
    DefaultValue: false,
  },
});

/** Applications that can handle a feature of the planning. */
export const ApplicationName = staticList({
  velaro: { Label: 'Velaro' },
  jobApp: { Label: 'Job-app' },
});
