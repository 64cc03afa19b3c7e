// Pushes over the server's event stream: in a browser, and on a phone without a push service. They come only while
// the app is open.
import { withPass } from '../calls/access';
import { PushMessageRec, streamBeat, streamToken } from '../calls/pushMessage';
import { callServer } from '../calls/serverCall';
import { serverOrigin } from '../calls/serverOrigin';
import { deliver } from './pushDelivery';
import { isVisible } from './visibility';

let stream: EventSource | undefined;
let again: ReturnType<typeof setTimeout> | undefined;
let failures = 0;
/** Up to where pushes have come: a new stream begins with what was missed. */
let lastPosition = '';
let hasBeenOpen = false;
const reopened = new Set<() => void>();

/**
 * Told each time that the stream is open again after a break, also after one that the browser did not notice. The
 * server repeats only the pushes of the last two minutes. Answers how to stop listening.
 */
export function onStreamReopened(listener: () => void): () => void {
  reopened.add(listener);
  return () => void reopened.delete(listener);
}

/** Answers the token by which the server names such a phone. */
export function takeStream(): string {
  if (!stream) {
    lastPosition = '';
    hasBeenOpen = false;
    // browsers only let a page ask to show notifications when the user has just touched it
    if (globalThis.Notification?.permission === 'default')
      addEventListener('click', () => void Notification.requestPermission(), { once: true });
  }
  if (stream?.readyState !== EventSource.OPEN) openStream();
  return streamToken;
}

function openStream() {
  closeStream();
  // the first stream opens after the start's sync has begun: what was sent in between would reach neither
  const from = lastPosition
    ? `after=${lastPosition}`
    : `ago=${Math.round(Math.min(performance.now(), 10_000))}`;
  const opened = new EventSource(withPass(`${serverOrigin()}/moduleservices/events?${from}`));
  stream = opened;
  const openAgainIn = (milliseconds: number) => {
    clearTimeout(again);
    again = setTimeout(openStream, milliseconds);
  };
  // a line can die without a word to the browser: then the server's beat stays away
  const heard = () => openAgainIn(2.5 * streamBeat);
  const reached = ({ lastEventId }: MessageEvent) => {
    heard();
    lastPosition = lastEventId;
  };
  heard();
  opened.addEventListener('beat', heard);
  opened.addEventListener('ready', (event) => {
    reached(event);
    failures = 0;
    if (hasBeenOpen) for (const listener of [...reopened]) listener();
    hasBeenOpen = true;
  });
  opened.onmessage = (event) => {
    reached(event);
    fromStream(event.data);
  };
  opened.onerror = () => {
    // the browser itself tries again after a broken connection, but not after a refusal
    if (opened.readyState !== EventSource.CLOSED || opened !== stream) return;
    openAgainIn(Math.min(60_000, 2000 * 2 ** failures++));
    // its pass may have run out: the answer to a call brings another
    callServer('moduleservices/session').catch(() => {});
  };
}

export function closeStream() {
  clearTimeout(again);
  stream?.close();
  stream = undefined;
}

function fromStream(data: string) {
  const push = PushMessageRec.read(JSON.parse(data));
  deliver(push.IsSilent ? 'silent' : 'received', push);
  if (push.IsSilent || isVisible() || globalThis.Notification?.permission !== 'granted') return;
  const shown = new Notification(push.Title, { body: push.Text, tag: push.Id });
  shown.onclick = () => {
    window.focus();
    shown.close();
    deliver('clicked', push);
  };
}
