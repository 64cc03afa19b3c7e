// Pushes to phones. Features write the message; where a user's phones listen is settled here.
import { randomUUID } from 'node:crypto';
import { type PushMessage, PushMessageRec } from '#app/platform/calls/pushMessage';

/** `position` grows with every push, over restarts too. */
type Listener = (push: PushMessage, position: number) => void;
const listeners = new Map<number, Set<Listener>>();

let position = Date.now() * 1000;
/** The position of so many milliseconds ago; without them, that of the last push. */
export const positionBefore = (milliseconds: number) =>
  milliseconds > 0 ? Math.min(position, (Date.now() - milliseconds) * 1000) : position;

// for phones that are away for a moment, in a lift or between two networks
const keptFor = 120_000;
const recent: { position: number; sentAt: number; users: Set<number>; message: PushMessage }[] = [];

/**
 * A phone of this user that is reachable now; answers how to end it. With the position of the last push that
 * reached it, those that it missed since come at once.
 */
export function listenForPushes(userId: number, listener: Listener, since = position): () => void {
  for (const push of recent)
    if (push.position > since && push.users.has(userId)) listener(push.message, push.position);
  const mine = listeners.get(userId) ?? new Set();
  listeners.set(userId, mine.add(listener));
  return () => {
    mine.delete(listener);
    if (mine.size === 0) listeners.delete(userId);
  };
}

type Road = (userIds: ReadonlySet<number>, push: PushMessage) => void;
const roads: Road[] = [];
/** Another road to phones, beside the connections that they hold open. */
export const alsoSendBy = (road: Road) => void roads.push(road);

/** Sends to every phone of these users. Extra data are given by name: `{ ModuleTypeId: 1, Attribute1: '12' }`. */
export function sendPush(
  userIds: Iterable<number>,
  push: Partial<Omit<PushMessage, 'ExtraData'>>,
  extraData: Record<string, string | number> = {},
) {
  const ExtraData = Object.entries(extraData).map(([Key, value]) => ({ Key, Value: String(value) }));
  const message = PushMessageRec({ ...push, Id: randomUUID(), ExtraData });
  const users = new Set(userIds);
  const sentAt = Date.now();
  position = Math.max(position + 1, sentAt * 1000);
  while (recent.length && recent[0].sentAt < sentAt - keptFor) recent.shift();
  recent.push({ position, sentAt, users, message });
  for (const userId of users) for (const listener of listeners.get(userId) ?? []) listener(message, position);
  for (const send of roads) send(users, message);
}
