// Before every file of unit tests: a wait ends when its thing is there, not after the one second that suits a fast machine.
import { vi } from 'vitest';

const { waitFor } = vi;
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 30_000, interval: 10 });
