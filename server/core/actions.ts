// One function registers an action: its declaration, who may call it, and what it does.
import type { Fields, Role, Values } from '#app/platform';
import { roleFailure, ServerFailure, type ServerFailureCode } from '#app/platform';
import type { ServerAction } from '#app/platform/calls/serverActions';

/** Who is asking, as the session says; `userId` is 0 when nobody is signed in. */
export interface Caller {
  readonly userId: number;
  /** Identities of the caller's roles. */
  readonly roles: readonly string[];
  /** The session's store: used wherever a call names none. */
  readonly storeId: number;
  readonly sessionId: string;
  /** Opens a session for this user, in place of anybody else's. */
  signIn(userId: number): Promise<void>;
  signOut(): Promise<void>;
  /** Makes this the session's store. */
  enterStore(storeId: number): Promise<void>;
}

/** Throws when the caller may not; the action's own rules (members, authors, managers) stand in the action. */
export type Permission = (caller: Caller) => void;

export const anyone: Permission = () => {};
export const notSignedIn = () => new ServerFailure('not-signed-in', 'Je bent niet ingelogd.');
export const signedIn: Permission = ({ userId }) => {
  if (!userId) throw notSignedIn();
};
export const withRole =
  (...roles: Role[]): Permission =>
  (caller) => {
    signedIn(caller);
    if (!roles.some((role) => caller.roles.includes(role.identity))) throw roleFailure(roles[0]);
  };

/** A refusal with a Dutch text for the user: a wrapper answers it as its `ErrorMessage`. */
export class Refusal extends Error {
  override name = 'Refusal';
  constructor(
    message: string,
    readonly code: ServerFailureCode = 'forbidden',
  ) {
    super(message);
  }
}

interface Served {
  action: ServerAction;
  run(inputs: unknown, caller: Caller): Promise<unknown>;
}
const served = new Map<string, Served>();
export const servedAt = (endpoint: string): Served | undefined => served.get(endpoint);

/** What one person writes, the phones of many load. */
const longestText = 50_000;
const holdsLongText = (value: unknown): boolean =>
  typeof value === 'string'
    ? value.length > longestText
    : typeof value === 'object' && !ArrayBuffer.isView(value) && Object.values(value!).some(holdsLongText);

const successFlags = ['Result', 'Success', 'Succes', 'IsSuccess'];

export function serve<I extends Fields, O extends Fields>(
  action: ServerAction<I, O>,
  permission: Permission,
  answer: (inputs: Values<I>, caller: Caller) => Promise<Partial<Values<O>>> | Partial<Values<O>>,
) {
  const flag = successFlags.find((name) => name in action.outputs.fields);
  const entry: Served = {
    action: action as unknown as ServerAction,
    async run(given, caller) {
      permission(caller);
      const inputs = action.inputs.read(given);
      try {
        if (holdsLongText(inputs)) throw new Refusal('Deze tekst is te lang.', 'too-large');
        return action.outputs.write(action.outputs(await answer(inputs, caller)));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        if (!flag || !('ErrorMessage' in action.outputs.fields))
          throw new ServerFailure(error.code, error.message);
        const refused: object = { [flag]: false, ErrorMessage: error.message };
        return action.outputs.write(action.outputs(refused as Partial<Values<O>>));
      }
    },
  };
  for (const endpoint of [action.endpoint, ...action.alsoAt]) {
    if (served.has(endpoint)) throw new Error(`${endpoint} is served twice`);
    served.set(endpoint, entry);
  }
}
