// The screens of the app, flow by flow. Each loads when it is first opened, and has a stop in e2e/tour/.
import type { Component } from 'vue';
import { addScreens } from '#app/platform/screens/navigation';

/** The file of a screen exports it under the name of its address. */
function flow<Name extends string>(
  flow: string,
  screens: { [N in Name]: () => Promise<NoInfer<Record<N, Component>>> },
) {
  // `Object.keys` is typed as plain strings, so the cast gives the names back. They are the keys
  // of the literal that was passed in, and `Name` is inferred from those keys alone because
  // `NoInfer` keeps the loaders out of it.
  for (const name of Object.keys(screens) as Name[]) {
    // The key does three jobs: `FeedList` becomes the address `/Velaro/FeedList`, picks the
    // loader, and picks the export out of the loaded module. The flow is not part of the address,
    // so two flows that use the same screen name would claim the same address. The import runs
    // only when `load` is called.
    addScreens({ address: `/Velaro/${name}`, flow, load: async () => (await screens[name]())[name] });
  }
}

// The start address in `start.ts` is spelled out as `/Velaro/Splash_Custom`, so renaming that key
// means changing it there too.
flow('Common', {
  Splash_Custom: () => import('./Common/Splash_Custom'),
  LoginAzure: () => import('./Common/LoginAzure'),
  InvalidPermissions: () => import('./Common/InvalidPermissions'),
  ConsentPage: () => import('./Common/ConsentPage'),
  OnboardingSteps: () => import('./Common/OnboardingSteps'),
  SelectStore: () => import('./Common/SelectStore'),
  PushNotificationBroker: () => import('./Common/PushNotificationBroker'),
  PasswordResetAzure: () => import('./Common/PasswordResetAzure'),
});
// Renaming a screen here takes three steps together: the key, the export in its file, and whatever
// text holds the address. The compiler checks only the first two against each other.
flow('UpdateFlow', {
  CheckUpdate: () => import('./UpdateFlow/CheckUpdate'),
  Update: () => import('./UpdateFlow/Update'),
});
flow('FeedFlow', {
  FeedList: () => import('./FeedFlow/FeedList'),
  PostDetail: () => import('./FeedFlow/PostDetail'),
  PostEdit: () => import('./FeedFlow/PostEdit'),
  PostLikeDetail: () => import('./FeedFlow/PostLikeDetail'),
  PostStoresList: () => import('./FeedFlow/PostStoresList'),
});
// `ConverstionSearch` is spelled alike in key, path and export. Correcting one of them alone
// breaks the import or the type, and correcting the key also changes the address.
flow('ConversationFlow', {
  ConversationList: () => import('./ConversationFlow/ConversationList'),
  SelectUserToStartConversation: () => import('./ConversationFlow/SelectUserToStartConversation'),
  ConverstionSearch: () => import('./ConversationFlow/ConverstionSearch'),
  ConversationMessageDetail: () => import('./ConversationFlow/ConversationMessageDetail'),
  ConversationDetail: () => import('./ConversationFlow/ConversationDetail'),
  ConversationPushEntry: () => import('./ConversationFlow/ConversationPushEntry'),
});
flow('PlanningFlow', {
  PlanningOverview: () => import('./PlanningFlow/PlanningOverview'),
  PlanningNotificationList: () => import('./PlanningFlow/PlanningNotificationList'),
});
flow('WeeklyTimeTableFlow', {
  Roosters: () => import('./WeeklyTimeTableFlow/Roosters'),
  RoosterWeek: () => import('./WeeklyTimeTableFlow/RoosterWeek'),
});
flow('PlanningLeaveRequestFlow', {
  LeaveRequestCreateStep1: () => import('./PlanningLeaveRequestFlow/LeaveRequestCreateStep1'),
  LeaveRequestCheck: () => import('./PlanningLeaveRequestFlow/LeaveRequestCheck'),
  LeaveRequestList: () => import('./PlanningLeaveRequestFlow/LeaveRequestList'),
  LeaveRequestDetail: () => import('./PlanningLeaveRequestFlow/LeaveRequestDetail'),
  // This screen lies in the folder of another flow, in a module that it shares with
  // `ShiftRequestsNotSupported`. The path is free: only the key has to match an export.
  LeaveRequestsNotSupported: () => import('./PlanningFlow/notSupportedScreens'),
});
flow('PlanningExtraAvailabilityFlow', {
  AvailabilityList: () => import('./PlanningExtraAvailabilityFlow/AvailabilityList'),
  AvailabilityCreate: () => import('./PlanningExtraAvailabilityFlow/AvailabilityCreate'),
  AvailabilityDetail: () => import('./PlanningExtraAvailabilityFlow/AvailabilityDetail'),
});
flow('PlanningShiftRequestFlow', {
  // Loads the same module as `LeaveRequestsNotSupported` and takes another export from it, since
  // the key decides which one is used.
  ShiftRequestsNotSupported: () => import('./PlanningFlow/notSupportedScreens'),
  ShiftRequestCreateStep1: () => import('./PlanningShiftRequestFlow/ShiftRequestCreateStep1'),
  ShiftRequestCreateStep2: () => import('./PlanningShiftRequestFlow/ShiftRequestCreateStep2'),
  ShiftRequestCreateStep3: () => import('./PlanningShiftRequestFlow/ShiftRequestCreateStep3'),
  ShiftRequestDetail: () => import('./PlanningShiftRequestFlow/ShiftRequestDetail'),
  ShiftRequestUserList: () => import('./PlanningShiftRequestFlow/ShiftRequestUserList'),
  ShiftRequestSelectManager: () => import('./PlanningShiftRequestFlow/ShiftRequestSelectManager'),
  ShiftRequestSelectManagerLastCheck: () =>
    import('./PlanningShiftRequestFlow/ShiftRequestSelectManagerLastCheck'),
  // Underscores in a key go into the address unchanged: `/Velaro/ShiftRequest_Inbox`.
  ShiftRequest_Inbox: () => import('./PlanningShiftRequestFlow/ShiftRequest_Inbox'),
  ShiftRequest_MyShiftRequests: () => import('./PlanningShiftRequestFlow/ShiftRequest_MyShiftRequests'),
  ShiftRequest_ManagerToHandle: () => import('./PlanningShiftRequestFlow/ShiftRequest_ManagerToHandle'),
  ShiftRequest_ManagerDetail: () => import('./PlanningShiftRequestFlow/ShiftRequest_ManagerDetail'),
});
flow('DocumentSharingFlow', {
  DocumentSharingList: () => import('./DocumentSharingFlow/DocumentSharingList'),
});
flow('SettingFlow', { Settings: () => import('./SettingFlow/Settings') });
flow('UserProfileFlow', {
  UserProfile: () => import('./UserProfileFlow/UserProfile'),
  PrivacySetting: () => import('./UserProfileFlow/PrivacySetting'),
  UserAlertSetting: () => import('./UserProfileFlow/UserAlertSetting'),
  DoNotDisturbSetting: () => import('./UserProfileFlow/DoNotDisturbSetting'),
});

// for developers
flow('Internal', { AppVariables: () => import('./Internal/AppVariables') });
// Vite fills in the variable when it builds. With any non-empty value, even the text `false`, the
// gallery is not registered and has no address. This second call for `Internal` adds its screen
// beside `AppVariables`, as each call registers just the keys it is given.
if (!import.meta.env.VITE_PHONE) flow('Internal', { Gallery: () => import('#app/gallery/Gallery') });
