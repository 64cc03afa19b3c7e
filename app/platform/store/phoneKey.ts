// The store's key on a phone, whose safe only the page can ask.
import { mustWriteSecret, readSecret } from '../phone/secureStorage';
import { storeKey } from './engine/key';

export const phoneKey = (): Promise<string> => storeKey({ readSecret, writeSecret: mustWriteSecret });
