import { boolean, integer, serverModule, text } from '#app/platform';
import { General_ResponseRec } from './records';

const action = serverModule('FirebaseMobile', 10);

/** From then on the signed-in user's pushes go to this device. */
export const RegisterDevice = action(
  'RegisterDevice',
  'RdzbBHVIHrRZz9zU_qNTgQ',
  { ApplicationId: text, RegistrationId: text, DevicePlatform: integer, DeviceHardwareId: text },
  { Response: General_ResponseRec },
);
export const UnregisterDevice = action(
  'UnregisterDevice',
  '0PuDSSdeSYj-LhBUvWI99Q',
  { ApplicationId: text, DeviceHardwareId: text },
  {},
);
/** Whether this module writes its steps to the phone's log. */
export const GetSiteProperty_EnableLogs = action(
  'GetSiteProperty_EnableLogs',
  'h98hOpUSOcCtbZxF4jB3PQ',
  {},
  { Value: boolean },
);
