// The phones' push service, through its published interface (v1). A deployment names its account's key file in
// PUSH_CREDENTIALS; without one no push leaves this server but over the event stream.
import { readFileSync } from 'node:fs';
import { importPKCS8, SignJWT } from 'jose';
import { type PushMessage, pushChannel } from '#app/platform/calls/pushMessage';

export interface PushService {
  /** Answers false when the service no longer knows the phone. */
  send(token: string, push: PushMessage): Promise<boolean>;
}

interface Credentials {
  project_id: string;
  client_email: string;
  private_key: string;
  token_uri: string;
}

const timeout = () => AbortSignal.timeout(10_000);

const refused = (status: number) =>
  Object.assign(new Error('refused by the push service'), { code: `status ${status}` });

function overHttp(account: Credentials): PushService {
  async function askAccess(): Promise<string> {
    const assertion = await new SignJWT({ scope: 'https://www.googleapis.com/auth/firebase.messaging' })
      .setProtectedHeader({ alg: 'RS256', typ: 'JWT' })
      .setIssuer(account.client_email)
      .setAudience(account.token_uri)
      .setIssuedAt()
      .setExpirationTime('1h')
      .sign(await importPKCS8(account.private_key, 'RS256'));
    const body = new URLSearchParams({
      grant_type: 'urn:ietf:params:oauth:grant-type:jwt-bearer',
      assertion,
    });
    const reply = await fetch(account.token_uri, { method: 'POST', body, signal: timeout() });
    if (!reply.ok) throw refused(reply.status);
    return ((await reply.json()) as { access_token: string }).access_token;
  }

  let access: Promise<string>;
  let accessEnds = 0;
  /** Access lasts an hour and serves all pushes of that time. */
  function accessToken(): Promise<string> {
    if (Date.now() < accessEnds) return access;
    accessEnds = Date.now() + 50 * 60_000;
    access = askAccess().catch((error) => {
      accessEnds = 0;
      throw error;
    });
    return access;
  }

  const address = `${process.env.PUSH_SERVICE_URL || 'https://fcm.googleapis.com'}/v1/projects/${account.project_id}/messages:send`;
  return {
    async send(token, push) {
      const reply = await fetch(address, {
        method: 'POST',
        headers: { authorization: `Bearer ${await accessToken()}`, 'content-type': 'application/json' },
        body: JSON.stringify({ message: { token, ...messageOf(push) } }),
        signal: timeout(),
      });
      if (reply.ok) return true;
      if ((await reply.text()).includes('UNREGISTERED')) return false;
      throw refused(reply.status);
    },
  };
}

/**
 * The phone shows a push with a notification by itself; one with data alone only wakes the app. Both push plug-ins
 * read the screen to open from `click_action`.
 */
function messageOf({ Title, Text, Deeplink, IsSilent, ExtraData }: PushMessage) {
  const data = {
    click_action: Deeplink,
    ...Object.fromEntries(ExtraData.map(({ Key, Value }) => [Key, Value])),
  };
  const android = { priority: 'high' };
  if (!IsSilent)
    return {
      data,
      android: { ...android, notification: { channel_id: pushChannel } },
      // the service takes 4 kB in all, and a lock screen shows a few lines
      notification: { title: Title, body: Text.slice(0, 500) },
      apns: { payload: { aps: { sound: 'default' } } },
    };
  const apns = {
    headers: { 'apns-push-type': 'background', 'apns-priority': '5' },
    payload: { aps: { 'content-available': 1 } },
  };
  return { data, android, apns };
}

const file = process.env.PUSH_CREDENTIALS;
export const pushService = file ? overHttp(JSON.parse(readFileSync(file, 'utf8'))) : undefined;
