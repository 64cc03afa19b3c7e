// Small values that a module keeps on the phone between runs, readable in any handler. A phone that ends the app may lose
// those of the last minute. Secrets, long lists and what must not be lost belong in the encrypted store.
import { reactive, watch } from 'vue';
import { type Fields, record, type Values } from './records';

/** The server has none: newer Nodes know the name, and warn of it. */
const storage = () => (typeof document === 'undefined' ? undefined : localStorage);

export function clientVariables<F extends Fields>(moduleName: string, fields: F) {
  const declared = record(`${moduleName} variables`, fields);
  const key = `velaro.${moduleName}`;
  const read = () => {
    try {
      return declared.read(JSON.parse(storage()?.getItem(key) ?? '{}'));
    } catch {
      return declared(); // written by another version of the app
    }
  };
  const reset = () => void Object.assign(values, declared());
  const values = reactive(
    Object.defineProperty(read(), 'reset', { value: reset }),
  ) as unknown as Values<F> & {
    /** Puts every variable back to its default. */
    reset(): void;
  };
  watch(values, () => storage()?.setItem(key, JSON.stringify(declared.write(values))), {
    flush: 'sync',
    deep: true,
  });
  return values;
}
