// Before every file of unit tests: a wait ends when its thing is there, not after the one second that suits a fast machine.
import { vi } from 'vitest';

const { waitFor, waitUntil } = vi;
const patience = { timeout: 30_000, interval: 10 };
vi.waitFor = (check, options = patience) => waitFor(check, options);
vi.waitUntil = (check, options = patience) => waitUntil(check, options);
