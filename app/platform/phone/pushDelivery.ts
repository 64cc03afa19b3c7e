// Hands each push once to the screen that the user sees, whichever way it came.
import type { PushMessage } from '../calls/pushMessage';
import { newestListener } from './newestListener';

export interface PushListener {
  /** One that has something to read. */
  received(push: PushMessage): void;
  /** One that only tells the app to refresh. */
  silent(push: PushMessage): void;
  /** The user tapped it. */
  clicked(push: PushMessage): void;
}
type Kind = keyof PushListener;

export const pushes = newestListener<[Kind, PushMessage]>();
const seen: string[] = [];

export function deliver(kind: Kind, push: PushMessage) {
  const mark = `${kind} ${push.Id}`;
  if (push.Id && seen.includes(mark)) return;
  seen.splice(0, 0, mark);
  seen.length = Math.min(seen.length, 100);
  pushes.tell([kind, push]);
}
