// The functions of all `….page.ts` files, for `store()` of the measures to call.
import { openStore } from '#app/platform/store/openStore';

type Step = (...inputs: never[]) => Promise<unknown>;
const files = import.meta.glob<Record<string, Step>>('./*.page.ts', { eager: true });

export const steps: Record<string, Step> = Object.assign({}, ...Object.values(files));
export { openStore };
