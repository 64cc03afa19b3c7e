/*
 * Declares the server actions of the home module: signing in and out, registering a device for
 * push messages, and what a few screens fetch. Each declaration gives the name, a fixed text that
 * goes with it, the shape of the input and the shape of the output, and yields a function that
 * callers await. Options at the end say where an action belongs or how it may be called.
 */
import { boolean, integer, list, longInteger, serverModule, text, wrapper } from '#app/platform';
import { OnboardingStepRec } from '../Velaro_Onboarding_MCW/records';

const action = serverModule('Velaro', 30);
/**
 * The answer of both `DoLogin_v2` and the checks after a login, so a caller can treat the two
 * outcomes alike.
 */
const entryFlags = { HasDoneMobileOnboarding: boolean, HasAcceptedConditions: boolean };

export const DoLogin_v2 = action('DoLogin_v2', 'Zr2kTn0vQ_m4xLwB8yHc1A', { Token: text }, entryFlags);
export const DoLogout = action('DoLogout', 'u7PfJ3sKQ1Wd0eXoNq5-Rg', {}, {});
/**
 * `as const` keeps this a tuple of four with exact types. As an ordinary array it could not be
 * spread into the parameters of `action`.
 */
const afterLogin = ['PerformAfterLoginChecks', 'a9LxVb2rT_C6kQm8SdYw0Q', {}, entryFlags] as const;
export const PerformAfterLoginChecks = action(...afterLogin);
/** The same action where the session check reaches it. */
export const PerformAfterLoginChecks_SessionCheck = action(...afterLogin, {
  at: 'Common/WB_CheckAzureADSession',
});
export const RegisterDevice = action(
  'RegisterDevice',
  'Hc5mWq8zS1_yJt3nKv0PdA',
  { ApplicationId: text, UserId: integer, HardwareId: text, Token: text, IsAndroid: boolean },
  {},
);
export const UnregisterDevice = action(
  'UnregisterDevice',
  'e4RgYk7xN0-bLp2sUw9TfQ',
  { ApplicationId: text, HardwareId: text },
  {},
);
export const Start_APM_OnApplicationReady = action(
  'Start_APM_OnApplicationReady',
  'o1XcDv6jM_A8tHq5ZiBn3w',
  {},
  { Start_APM_OnApplicationReady: boolean },
);
export const MemoryleakWorkaroundEnabled = action(
  'MemoryleakWorkaroundEnabled',
  'i8GsEb3uP_F5wKr0OlTy7g',
  {},
  { IsEnabled: boolean },
);
/**
 * The text of the exception is all that is sent, and the output is empty: a caller learns only
 * whether the call went through.
 */
export const LogSecurityException = action(
  'LogSecurityException',
  'y2NhCz9aR-V4mXd7JqUk1Q',
  { ExceptionMessage: text },
  {},
  { isOnlyOnce: () => true }, // each is a line in the log
);

export const Login_GetPasswordResetURL = action(
  'Login_GetPasswordResetURL',
  's6TjFw1oL_K9eBv4GpMx0A',
  {},
  { URL: text },
  {
    at: 'Common/PasswordResetAzure',
  },
);
/** To which of the user's stores a post is shared. */
export const Post_GetStoresLevelSharingForUserInSession = action(
  'Post_GetStoresLevelSharingForUserInSession',
  'q3BnRy8cI_D7uZk2WsHf5w',
  { PostId: longInteger },
  { StoreIdList: list(longInteger) },
  { at: 'Common/PushNotificationBroker' },
);
/**
 * The one action here that also states a `kind`. Its steps come wrapped under `OnboardingStep`,
 * not as bare records.
 */
export const GetOnboardingSteps = action(
  'GetOnboardingSteps',
  'd8KyVo5hT_S3rMz0XeBj7g',
  {},
  { List: list(wrapper('OnboardingStep', OnboardingStepRec)) },
  { at: 'Common/OnboardingSteps', kind: 'ScreenDataSet' },
);
