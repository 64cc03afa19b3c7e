import type { Fields, Values } from '#app/platform';
import type { ServerAction } from '#app/platform/calls/serverActions';
import { anyone, type Caller, Refusal, serve } from '../core/actions';

const mostText = 16_000;

/** Monitoring begins before the sign-in, so anybody may call it, but not with much. */
export function serveAnyone<I extends Fields, O extends Fields>(
  action: ServerAction<I, O>,
  answer: (inputs: Values<I>, caller: Caller) => Promise<Partial<Values<O>>> | Partial<Values<O>>,
) {
  serve(action, anyone, (inputs, caller) => {
    if (JSON.stringify(inputs).length > mostText) throw new Refusal('Dit is te groot.', 'too-large');
    return answer(inputs, caller);
  });
}
