// The phones that get a user's pushes: one binding for each application and phone, for as long as its session lasts.
import { RegisterDevice, UnregisterDevice } from '#app/home/Velaro/serverActions';
import { integer, record, reference, text } from '#app/platform';
import { type PushMessage, streamToken } from '#app/platform/calls/pushMessage';
import {
  GetSiteProperty_EnableLogs,
  RegisterDevice as RegisterOlderDevice,
  UnregisterDevice as UnregisterOlderDevice,
} from '#app/sync/FirebaseMobile/serverActions';
import { DevicePlatform } from '#app/sync/FirebaseMobile/staticLists';
import { type Caller, Refusal, serve, signedIn } from '../core/actions';
import { table } from '../core/database';
import { logFault } from '../core/log';
import { alsoSendBy } from '../core/pushes';
import { isSessionOpen, whenSignedOut } from '../core/sessions';
import { settingOf } from '../libraries/generalSettings';
import { type PushService, pushService } from './pushService';

const Device = table(
  'Device',
  record('Device', {
    ApplicationId: text,
    HardwareId: text,
    UserId: reference,
    SessionId: text,
    /** By which the push service knows the phone. */
    Token: text,
    DevicePlatformId: integer,
  }),
  { key: ['ApplicationId', 'HardwareId'], indexes: [['UserId'], ['SessionId']] },
);
type Device = ReturnType<typeof Device.rec>;

/** Takes the place of an earlier binding of the same phone, whoever used it then. */
function bind({ userId, sessionId }: Caller, device: Omit<Device, 'UserId' | 'SessionId'>) {
  if (!device.HardwareId || !device.Token)
    throw new Refusal('Dit toestel is niet te herkennen.', 'malformed');
  return Device.createOrUpdate({ ...device, UserId: userId, SessionId: sessionId });
}

serve(RegisterDevice, signedIn, async ({ ApplicationId, HardwareId, Token, IsAndroid }, caller) => {
  const DevicePlatformId = IsAndroid ? DevicePlatform.android : DevicePlatform.iOS;
  await bind(caller, { ApplicationId, HardwareId, Token, DevicePlatformId });
  return {};
});
serve(RegisterOlderDevice, signedIn, async (device, caller) => {
  const { ApplicationId, DeviceHardwareId, RegistrationId, DevicePlatform } = device;
  await bind(caller, {
    ApplicationId,
    HardwareId: DeviceHardwareId,
    Token: RegistrationId,
    DevicePlatformId: DevicePlatform,
  });
  return { Response: { Success: true, ErrorCode: '', ErrorMessage: '' } };
});

// the phone may have gone to somebody else meanwhile, whose binding stays

serve(UnregisterDevice, signedIn, async ({ ApplicationId, HardwareId }, { userId: UserId }) => {
  await Device.delete({ ApplicationId, HardwareId, UserId });
  return {};
});
serve(UnregisterOlderDevice, signedIn, async ({ ApplicationId, DeviceHardwareId }, { userId: UserId }) => {
  await Device.delete({ ApplicationId, HardwareId: DeviceHardwareId, UserId });
  return {};
});
whenSignedOut(async (SessionId) => void (await Device.delete({ SessionId })));

serve(GetSiteProperty_EnableLogs, signedIn, async () => ({
  Value: (await settingOf('PUSHENABLELOGS')).BooleanValue,
}));

/** A browser has its event stream; phones are reached through the push service. */
async function sendToPhones(service: PushService, userIds: ReadonlySet<number>, push: PushMessage) {
  const phones = await Device.rows((q) =>
    q.where('UserId', 'in', [...userIds]).where('Token', '!=', streamToken),
  );
  const send = async ({ Token, SessionId }: Device) => {
    // the session of somebody who has left ends only when the phone asks something
    const isReached = (await isSessionOpen(SessionId)) && (await service.send(Token, push));
    if (!isReached) await Device.delete({ Token });
  };
  // not all connections at once
  for (let at = 0; at < phones.length; at += 50) {
    const outcomes = await Promise.allSettled(phones.slice(at, at + 50).map(send));
    const failure = outcomes.find((one) => one.status === 'rejected');
    if (failure) logFault('push service', failure.reason);
  }
}
if (pushService) {
  const service = pushService;
  alsoSendBy((userIds, push) => {
    sendToPhones(service, userIds, push).catch((error) => logFault('push service', error));
  });
}
