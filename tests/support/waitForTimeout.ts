// Vitest has no setting for the time-out of `vi.waitFor` and `vi.waitUntil`, and their one second is too short on a
// busy machine.
import { vi } from 'vitest';

const { waitFor, waitUntil } = vi;
const patient = (options?: number | object) =>
  typeof options === 'number' ? options : { timeout: 15_000, ...options };

vi.waitFor = (callback, options) => waitFor(callback, patient(options));
vi.waitUntil = (callback, options) => waitUntil(callback, patient(options));
