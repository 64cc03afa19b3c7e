import { staticList } from '#app/platform';
import { Transition } from '#app/platform/screens/transitions';

/** The app module that a push, a notification or a counter belongs to. */
export const ModuleType = staticList({
  chatting: { Label: 'Chat' },
  feed: { Label: 'Nieuws' },
  leaveRequest: { Label: 'Verlof' },
  shiftRequest: { Label: 'Dienst overnemen' },
  schedule: { Label: 'Rooster' },
  settings: { Label: 'Instellingen' },
});

/** Applications, and parts of them, under which pushes and uploaded files are filed. */
export const ApplicationalEntity = staticList({
  velaro: {},
  velaroPhoto: {},
  velaroPhotoAvatar: {},
  vacancy: {},
  vacancyApplicant: {},
  otherApplication: {},
});

const ofThisApp = { ApplicationalEntityId: ApplicationalEntity.velaro };

/** What happened; a module's types count from its own identifier times 100. */
export const PushNotificationType = staticList({
  newMessage: { Id: 101, ...ofThisApp },
  newOwnMessage: { Id: 102, ...ofThisApp },
  messageDelete: { Id: 103, ...ofThisApp },
  messageRead: { Id: 104, ...ofThisApp },
  messageReceived: { Id: 105, ...ofThisApp },
  attachmentStored: { Id: 106, ...ofThisApp },
  attachmentFailed: { Id: 107, ...ofThisApp },
  groupUpdated: { Id: 108, ...ofThisApp },
  groupUserAdded: { Id: 109, ...ofThisApp },
  groupUserRemoved: { Id: 110, ...ofThisApp },
  feedPostComment_Create: { Id: 201, ...ofThisApp },
  feedPostComment_Delete: { Id: 202, ...ofThisApp },
  feed_PostLike: { Id: 203, ...ofThisApp },
  feed_PostCreate: { Id: 204, ...ofThisApp },
  feed_PostCreationConfigurationChange: { Id: 205, ...ofThisApp },
  leaveRequest_Change: { Id: 301, ...ofThisApp },
  shiftRequest_Change: { Id: 401, ...ofThisApp },
  schedule_Change: { Id: 501, ...ofThisApp },
  settings_Change: { Id: 601, ...ofThisApp },
});

/** What a push carries beside its text; the label is the key under which it travels. */
export const PushNotificationField = staticList({
  ModuleTypeId: {},
  PushNotificationTypeId: {},
  Attribute1: {},
  Attribute2: {},
  Attribute3: {},
  Attribute4: {},
  StoreId: {},
});

const planningType = (ModuleTypeId: number, Message: string) => (Id: number, Label: string) => ({
  Id,
  ModuleTypeId,
  Label,
  Message,
  URL: '/Velaro/PlanningOverview',
  IconIsUserAvatar: false,
});
const ofLeave = planningType(ModuleType.leaveRequest, 'Er is iets veranderd aan een verlofaanvraag.');
const ofShift = planningType(
  ModuleType.shiftRequest,
  'Er is iets veranderd aan een verzoek om een dienst over te nemen.',
);
const ofRoster = planningType(ModuleType.schedule, 'Je rooster is gewijzigd.');

/**
 * Kinds of in-app notification, with the text and the address of those that bring none of their own. The look has
 * a colour for each label. The first of a module is for news that has no kind of its own.
 */
export const NotificationType = staticList({
  feedPost: {
    Id: 201,
    ModuleTypeId: ModuleType.feed,
    Label: 'FeedPost',
    Message: 'Er is een nieuw bericht.',
    URL: '/Velaro/FeedList',
    IconIsUserAvatar: true,
  },
  leaveRequest: ofLeave(301, 'LeaveRequest'),
  leaveApproved: ofLeave(302, 'LeaveRequest_Approved'),
  leaveDeclined: ofLeave(303, 'LeaveRequest_Declined'),
  leaveHandledExternally: ofLeave(304, 'LeaveRequest_HandledExternally'),
  shiftRequest: { ...ofShift(401, 'ShiftRequest'), IconIsUserAvatar: true },
  shiftSentToColleagues: ofShift(402, 'ShiftRequest_SentToColleagues'),
  shiftSentToManager: ofShift(403, 'ShiftRequest_SentToManager'),
  shiftWithdrawnToAsked: ofShift(404, 'ShiftRequest_Cancelled'),
  shiftWithdrawnToAvailable: ofShift(405, 'ShiftRequest_CancelledAppliedUsers'),
  shiftWithdrawnToManager: ofShift(406, 'ShiftRequest_WithDrawManagers'),
  shiftExpired: ofShift(407, 'ShiftRequest_CancelledAdmin'),
  shiftApprovedToApplicant: ofShift(408, 'ShiftRequets_ManagerApprovedToUserThatRequested'),
  shiftApprovedToChosen: ofShift(409, 'ShiftRequets_ManagerApprovedToUserAssigned'),
  shiftApprovedToOthers: ofShift(410, 'ShiftRequets_ManagerApprovedToUsersNotAssigned'),
  shiftRejectedToApplicant: ofShift(411, 'ShiftRequets_ManagerRejectedToUserThatRequested'),
  shiftRejectedToAvailable: ofShift(412, 'ShiftRequets_ManagerRejectedToAvailableUsers'),
  schedule: ofRoster(501, 'Schedule'),
  scheduleCreated: ofRoster(502, 'Schedule_Create'),
  scheduleEdited: ofRoster(503, 'Schedule_Edit'),
});

export const NotificationStatus = staticList({ unread: {}, read: {} });

/** Which column of a general setting holds its value. */
export const ValueType = staticList({ number: {}, dateTime: {}, text: {}, boolean: {} });

/** The transitions that screens ask for, under the runtime's own numbers. */
export const MobileScreenTransition = staticList({
  none: { Id: Transition.none },
  fade: { Id: Transition.fade },
  slidefromRight: { Id: Transition.slideFromRight },
  slidefromLeft: { Id: Transition.slideFromLeft },
  slidefromTop: { Id: Transition.slideFromTop },
  slidefromBottom: { Id: Transition.slideFromBottom },
});

/** Known by texts, not by numbers. */
export const Mobile_OperatingSystem = { android: 'android', iOS: 'iOS', other: 'other' } as const;

export const Month = staticList({
  january: { Label: 'januari', Abbreviation: 'jan' },
  february: { Label: 'februari', Abbreviation: 'feb' },
  march: { Label: 'maart', Abbreviation: 'mrt' },
  april: { Label: 'april', Abbreviation: 'apr' },
  may: { Label: 'mei', Abbreviation: 'mei' },
  june: { Label: 'juni', Abbreviation: 'jun' },
  july: { Label: 'juli', Abbreviation: 'jul' },
  august: { Label: 'augustus', Abbreviation: 'aug' },
  september: { Label: 'september', Abbreviation: 'sep' },
  october: { Label: 'oktober', Abbreviation: 'okt' },
  november: { Label: 'november', Abbreviation: 'nov' },
  december: { Label: 'december', Abbreviation: 'dec' },
});

export const DayOfWeek = staticList({
  monday: { Label: 'maandag', Abbreviation: 'Ma' },
  tuesday: { Label: 'dinsdag', Abbreviation: 'Di' },
  wednesday: { Label: 'woensdag', Abbreviation: 'Wo' },
  thursday: { Label: 'donderdag', Abbreviation: 'Do' },
  friday: { Label: 'vrijdag', Abbreviation: 'Vr' },
  saturday: { Label: 'zaterdag', Abbreviation: 'Za' },
  sunday: { Label: 'zondag', Abbreviation: 'Zo' },
});
