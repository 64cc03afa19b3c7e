// What blocks that are open hear of the chat, whoever brought it about.
import type { LocalConversationMessageRec } from './records';

/** Whoever begins to listen gets the way to stop. */
function news<T>() {
  const listeners = new Set<(about: T) => unknown>();
  const listen = (listener: (about: T) => unknown) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  const tell = (about: T): void => {
    for (const listener of listeners) listener(about);
  };
  return [listen, tell] as const;
}

/**
 * Messages as the server has just answered them: a conversation that is open need not wait for the store. What the
 * listener asks of that is answered after they have been written.
 */
export const [onArrival, tellArrival] = news<LocalConversationMessageRec[]>();

/** A sync has written messages of a conversation: new ones, older ones or changed ones. */
export const [onSynced, tellSynced] = news<number>();

/** The user has changed or left a conversation, or deleted it or a message in it, and may be looking elsewhere by now. */
export const [onChanged, tellChanged] = news<number>();

/** A change got no answer. The server may have made it all the same, and only a sync can tell. */
export const [onUnanswered, tellUnanswered] = news<void>();
