// Pushes to phones. Features write the message; where a user's phones listen is settled here.
import { randomUUID } from 'node:crypto';
import { type PushMessage, PushMessageRec } from '#app/platform/pushMessage';

type Listener = (push: PushMessage) => void;
const listeners = new Map<number, Set<Listener>>();

/** A phone of this user that is reachable now; answers how to end it. */
export function listenForPushes(userId: number, listener: Listener): () => void {
  const mine = listeners.get(userId) ?? new Set();
  listeners.set(userId, mine.add(listener));
  return () => {
    mine.delete(listener);
    if (mine.size === 0) listeners.delete(userId);
  };
}

/** Sends to every phone of these users. Extra data are given by name: `{ ModuleTypeId: 1, Attribute1: '12' }`. */
export function sendPush(
  userIds: Iterable<number>,
  push: Partial<Omit<PushMessage, 'ExtraData'>>,
  extraData: Record<string, string | number> = {},
) {
  const ExtraData = Object.entries(extraData).map(([Key, value]) => ({ Key, Value: String(value) }));
  const message = PushMessageRec({ ...push, Id: randomUUID(), ExtraData });
  for (const userId of new Set(userIds))
    for (const listener of listeners.get(userId) ?? []) listener(message);
}
