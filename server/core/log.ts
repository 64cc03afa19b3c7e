// The server's log. It names places and kinds of failures: never tokens, people's names or message texts.
import { DatabaseFailure } from '#app/platform/store/sql/database';

type ShowFault = (place: string, error: unknown) => void;

// other errors may quote what they were given
const quotesNothing = (error: Error) =>
  error instanceof DatabaseFailure || (error instanceof TypeError && !('code' in error));

let showFault: ShowFault = (place, error) => {
  if (!(error instanceof Error)) return console.error(`${place}: ${typeof error} thrown`);
  const calls = error.stack?.match(/^ {4}at .*$/gm) ?? [];
  const what = quotesNothing(error) ? error.message : ((error as NodeJS.ErrnoException).code ?? '');
  console.error(
    [`${new Date().toISOString()} ${place}: ${error.name} ${what}`, ...calls.slice(0, 8)].join('\n'),
  );
};

export const logFault: ShowFault = (place, error) => showFault(place, error);
/** Tests show the whole error. */
export const showFaultsWith = (show: ShowFault) => {
  showFault = show;
};

/** For whoever joins a directory to the app: the user only reads that there is no access. */
export const logRefusedSignIn = (reason: string) =>
  console.warn(`${new Date().toISOString()} sign-in refused: ${reason}`);
