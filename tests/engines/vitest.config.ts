import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['tests/engines/*.test.ts'],
    globalSetup: 'tests/support/globalSetup.ts',
    reporters: 'verbose',
    // Generous, for a busy machine. A passing journey never waits this long.
    testTimeout: 900_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 120_000, interval: 200 } },
    // One more attempt, in a new browser. The report shows it as "retry x1".
    retry: 1,
  },
});
