// A server action is declared once: the app calls it like a function, the server implements the same
// declaration. `npm run types` refuses a wrong name or type on either side.
import {
  boolean,
  type Fields,
  type RecordType,
  record,
  startingAt,
  text,
  type Values,
} from '../records/records';
import { callServer } from './serverCall';

export interface ServerAction<I extends Fields = Fields, O extends Fields = Fields> {
  (inputs: Values<I>): Promise<Values<O>>;
  readonly actionName: string;
  /** "screenservices/<module>/Action<name>", without a leading slash. */
  readonly endpoint: string;
  /** The same action at the addresses of blocks that call it themselves. */
  readonly alsoAt: string[];
  readonly version: string;
  readonly inputs: RecordType<I>;
  readonly outputs: RecordType<O>;
}

/** What every action answers that can refuse, beside its own outputs. */
export const outcome = { Result: startingAt(boolean, true), ErrorMessage: text };
export type Outcome = Values<typeof outcome>;

export interface ActionOptions<I extends Fields = Fields> {
  /** Flow and block (or screen) in the address: "FeedFlow/WB_PostItem". */
  at?: string;
  /** What stands before the name in the address. */
  kind?: 'Action' | 'DataAction' | 'ScreenDataSet';
  alsoAt?: string[];
  /** Seconds; the module's own when left out. */
  timeout?: number;
  /**
   * A call that the line drops is sent again, as the server takes the same thing once. This tells the calls of which it
   * would do it a second time.
   */
  isOnlyOnce?(inputs: Values<I>): boolean;
}

/**
 * The declarations of one module, which share its time-out in seconds. Calls in the background never delay others, and
 * are sent once.
 */
export function serverModule(moduleName: string, timeout = 10, { isInBackground = false } = {}) {
  return function action<I extends Fields, O extends Fields>(
    actionName: string,
    version: string,
    inputs: I,
    outputs: O,
    options: ActionOptions<NoInfer<I>> = {},
  ): ServerAction<I, O> {
    const endpoint = ['screenservices', moduleName, options.at, `${options.kind ?? 'Action'}${actionName}`]
      .filter(Boolean)
      .join('/');
    const inputRecord = record(`${actionName} inputs`, inputs);
    const outputRecord = record(`${actionName} outputs`, outputs);
    const call = async (given: Values<I>) => {
      const body = { version, inputs: inputRecord.write(given) };
      const isOnlyOnce = isInBackground || options.isOnlyOnce?.(given);
      const milliseconds = (options.timeout ?? timeout) * 1000;
      return outputRecord.read(
        await callServer(endpoint, body, { timeout: milliseconds, isInBackground, isOnlyOnce }),
      );
    };
    return Object.assign(call, {
      actionName,
      endpoint,
      alsoAt: options.alsoAt ?? [],
      version,
      inputs: inputRecord,
      outputs: outputRecord,
    });
  };
}
