/*
 * Declares the background call through which the browser agent's settings text is deciphered.
 */
import { serverModule, text } from '#app/platform';

const action = serverModule('VO_KT_ElasticRUM', 10, { isInBackground: true });

export const DecryptText_Cache = action(
  'DecryptText_Cache',
  'kngBBJjBLg0mnlLo0L2oHw',
  { CipherText: text, Secret: text },
  { PlainText: text },
);
