// A push as it reaches a phone, over the push service or the server's event stream.
import { boolean, list, type RecordOf, record, text } from '../records/records';

export const PushDataRec = record('PushData', { Key: text, Value: text });
export const PushMessageRec = record('PushMessage', {
  /** Tells a push that came twice. */
  Id: text,
  Title: text,
  Text: text,
  /** Screen address that a tap opens. */
  Deeplink: text,
  /** Only refreshes what the app shows; the user sees nothing of it. */
  IsSilent: boolean,
  ExtraData: list(PushDataRec),
});
export type PushMessage = RecordOf<typeof PushMessageRec>;

/** The token of a device that takes its pushes from the server's event stream. */
export const streamToken = 'event-stream';

/** Under which Android shows pushes, and lists them in its settings; the phone build names it too. */
export const pushChannel = 'meldingen';

/** Milliseconds between two signs of life on the event stream, also where there is nothing to tell. */
export const streamBeat = 10_000;
