// Vitest setup file: starting a process for each test file would take longer than its tests. The files that a worker
// runs share one instead, and each starts with new modules and the original globals.
import { vi } from 'vitest';

vi.useRealTimers();
vi.restoreAllMocks();
vi.unstubAllGlobals();
vi.unstubAllEnvs();
vi.resetModules();
