// For a test that shows blocks against the real server: import it first, and the test has a page.
// The page's usual test environment would compile the server's files as if they were a browser's.
import { builtinEnvironments } from 'vitest/runtime';

const serversOwn = { URL, Blob };
await builtinEnvironments['happy-dom'].setup(globalThis, {});
Object.assign(globalThis, serversOwn);
