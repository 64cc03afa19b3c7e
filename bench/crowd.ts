// Five hundred phones on the real server, each with its event stream, each writing once in ten seconds: in turn to
// one colleague and to a team of ten. A push stands when the phone has fetched the message that it names.
import { Agent, type IncomingMessage, request } from 'node:http';
import { createInterface } from 'node:readline';
import { text } from 'node:stream/consumers';
import { setTimeout as pause } from 'node:timers/promises';
import {
  ConversationMessageWrapper_SendText,
  ProcessNotification_NewMessage,
} from '#app/chat/Chatting_MCS/serverActions';
import { PushNotificationField_GetNotificationFields as fieldsOf } from '#app/libraries/DOvuri_Lib/notifications';
import { PushMessageRec } from '#app/platform/calls/pushMessage';
import { startOneOnOne } from '#server/chat/conversations';
import { startGroup } from '#server/chat/groups';
import { callerOf, cookieName } from '#server/core/sessions';
import { demoDepartments, demoStores } from '#server/users/demo';
import { User, User_Role, UserStore } from '#server/users/tables';
import { measure } from './harness';
import { withOwnServer } from './ownServer';

/**
 * Half of the 3,000 messages go to a team and bring nine pushes each, the other half bring one:
 * 15,000 pushes in all.
 */
const [crowd, teamSize, rounds, between] = [500, 10, 6, 10_000];

/**
 * The session cookie of one signed-in colleague, with the ids of the two conversations that this
 * phone writes in.
 */
interface Phone {
  cookie: string;
  pair: number;
  team: number;
}

async function hire(n: number): Promise<{ userId: number; cookie: string }> {
  const userId = 1000 + n;
  await User.create(User.rec({ Id: userId, Name: `Collega ${n}`, Is_Active: true }));
  await User_Role.create({ Id: 0, User_Id: userId, Role_Id: 1 });
  await UserStore.create({
    Id: 0,
    UserId: userId,
    StoreId: demoStores.zeist,
    DepartmentId: demoDepartments.wonen,
  });
  // Filled by keep during the sign-in, so it may be read only after signIn has been awaited.
  let cookie = '';
  const keep = (token?: string) => {
    cookie = `${cookieName}=${token}`;
  };
  await (await callerOf(undefined, keep)).signIn(userId);
  return { userId, cookie };
}

/**
 * Hires whole teams, so crowd should be a multiple of teamSize; otherwise the last team goes past
 * it.
 */
async function makeCrowd(): Promise<Phone[]> {
  const phones: Phone[] = [];
  while (phones.length < crowd) {
    const people = [];
    // phones grows only after the team is complete, so phones.length + i gives each person a
    // number of their own: 0 to 9, then 10 to 19.
    for (let i = 0; i < teamSize; i++) people.push(await hire(phones.length + i));
    const ids = people.map((person) => person.userId);
    const team = await startGroup(ids[0], demoStores.zeist, {
      ConversationTitle: 'Team',
      userIds: ids.slice(1),
    });
    for (const [i, { userId, cookie }] of people.entries()) {
      // Pairs from the outside in: 0 with 9, 1 with 8, and back again from the other side. An even
      // teamSize keeps anybody from being paired with themselves.
      const pair = await startOneOnOne(userId, ids[teamSize - 1 - i], demoStores.zeist);
      phones.push({ cookie, pair, team: team.id });
    }
  }
  return phones;
}

/** Answers the milliseconds from the sending until it stands, for every push. */
async function chat(address: string, phones: Phone[], agent: Agent): Promise<number[]> {
  // Resolves once the headers are in, with the body still to be read. That lets the same function
  // serve the calls and the event streams, which stay open.
  const open = ({ cookie }: Phone, path: string, body?: string) =>
    new Promise<IncomingMessage>((answer, fail) => {
      const headers = { cookie, 'x-velaro': '1', 'content-type': 'application/json' };
      request(`${address}/${path}`, { agent, headers, method: body ? 'POST' : 'GET' }, answer)
        .on('error', fail)
        .end(body);
    });
  async function call(
    phone: Phone,
    { endpoint, version }: { endpoint: string; version: string },
    inputs: object,
  ) {
    const answer = await text(await open(phone, endpoint, JSON.stringify({ version, inputs })));
    // An answer without a Result counts as a failure, whatever its HTTP status.
    if (!JSON.parse(answer).outputs?.Result) throw new Error(answer);
  }

  // Keyed by the message's GUID, which comes back in the push as Attribute2. Sending and receiving
  // happen in this one process, so they share a clock.
  const sentAt = new Map<string, number>();
  const times: number[] = [];
  const fetching: Promise<unknown>[] = [];
  const failures: unknown[] = [];
  async function receive(phone: Phone, data: string) {
    const LocalConversationMessageId = fieldsOf(PushMessageRec.read(JSON.parse(data)).ExtraData).Attribute2;
    await call(phone, ProcessNotification_NewMessage, { LocalConversationMessageId });
    times.push(performance.now() - sentAt.get(LocalConversationMessageId)!);
  }
  // The streams are opened before anybody writes, since a push sent earlier would find no
  // listener.
  for (const phone of phones)
    createInterface(await open(phone, 'moduleservices/events'))
      .on('error', () => {}) // the stream is cut at the end
      .on('line', (line) => {
        // Other lines of the stream are passed over. Cutting the six characters of "data: " leaves
        // the JSON. A failed fetch is kept in failures instead of rejecting, and shows up later as
        // a missing time.
        if (line.startsWith('data: {"'))
          fetching.push(receive(phone, line.slice(6)).catch((error) => failures.push(error)));
      });

  let expected = 0;
  async function say(phone: Phone, isToTeam: boolean, after: number) {
    await pause(after);
    const ConversationMessageGUID = crypto.randomUUID();
    // Counted, like sentAt below, before the call: the push can arrive before the sender has its
    // answer.
    expected += isToTeam ? teamSize - 1 : 1;
    sentAt.set(ConversationMessageGUID, performance.now());
    const LocalConversationId = isToTeam ? phone.team : phone.pair;
    await call(phone, ConversationMessageWrapper_SendText, {
      LocalConversationId,
      ConversationMessageGUID,
      Message: 'Zijn de lampen er?',
    });
  }
  await Promise.all(
    phones.flatMap((phone, i) => {
      // A random start spreads the phones over the ten seconds. One that begins at 3.2 s writes
      // again at 13.2 s, and so on to 53.2 s, taking turns between team and pair.
      const first = Math.random() * between;
      return Array.from({ length: rounds }, (_, round) =>
        say(phone, (i + round) % 2 === 0, first + round * between),
      );
    }),
  );
  // Gives late pushes up to about five seconds to arrive; the fetches they started are awaited
  // after that.
  for (let waited = 0; fetching.length < expected && waited < 5000; waited += 50) await pause(50);
  await Promise.all(fetching);
  // Too many times fail the measure as well as too few, so a push delivered twice is noticed.
  if (times.length !== expected)
    throw new Error(`${times.length} of ${expected} messages arrived`, { cause: failures[0] });
  return times;
}

measure('500 phones writing: 99 of 100 pushes stand', '200 ms', () =>
  withOwnServer(makeCrowd, async (address, phones) => {
    const agent = new Agent({ keepAlive: true });
    // Destroying the agent cuts the event streams, which would otherwise stay open, also when the
    // chat fails.
    const times = await chat(address, phones, agent).finally(() => agent.destroy());
    // Of 15,000 sorted times this takes index 14,850, which leaves 149 at or above it.
    return times.sort((a, b) => a - b)[Math.floor(times.length * 0.99)];
  }),
);
