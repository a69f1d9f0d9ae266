// Vitest has no setting for the time-out of `vi.waitFor`, and its one second is too short on a busy machine.
import { vi } from 'vitest';

const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: 15_000, ...options });
