// Files go on being sent when their screen has gone, but not when their sender has.
import { DroppedAnswer } from '#app/platform/calls/serverCall';
import { transfers } from '#app/platform/phone/transfer';

let era = 0;

/** For a logout: what has not been sent stays unsent. */
export function endAttachmentRuns(): void {
  era++;
  for (const transfer of transfers) transfer.abort();
}

/** Answers the check that a run makes after each of its steps. */
export function beginRun(): () => void {
  const began = era;
  return () => {
    if (began !== era) throw new DroppedAnswer('signed out while files were sent');
  };
}
