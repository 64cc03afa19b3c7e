// Messages as the server has just answered them, for a conversation that is open: it need not wait for the store.
import type { LocalConversationMessageRec } from './records';

type Listener = (messages: LocalConversationMessageRec[]) => unknown;
const listeners = new Set<Listener>();

/** What the listener asks of the store is answered after they have been written. Answers how to stop listening. */
export function onArrival(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function tellArrival(messages: LocalConversationMessageRec[] = []): void {
  if (messages.length > 0) for (const listener of listeners) listener(messages);
}

const syncListeners = new Set<(ConversationId: number) => unknown>();

/** A sync has written messages of a conversation: new ones, older ones or changed ones. */
export function onSynced(listener: (ConversationId: number) => unknown): () => void {
  syncListeners.add(listener);
  return () => void syncListeners.delete(listener);
}

export function tellSynced(ConversationId: number): void {
  for (const listener of syncListeners) listener(ConversationId);
}
