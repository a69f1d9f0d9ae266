import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { launchOptions } from './scripts/chromium.mjs';
import { textTableAddresses } from './scripts/textTables.ts';

/** Generous, because the tests must also pass on a busy machine. A passing test never waits this long. */
const timeouts = { testTimeout: 120_000, hookTimeout: 120_000, expect: { poll: { timeout: 15_000 } } };

/**
 * The projects run at the same time: journeys, which take longest, before the logic tests, and page tests beside both.
 * Vitest starts with the files that took longest last time, and on a first run with the largest.
 */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    // small, but as long as a whole folder of others
    const isWorkingDay = ({ moduleId }: TestSpecification) => moduleId.includes('/working-day/');
    const sorted = await super.sort(files);
    return [...sorted.filter(isWorkingDay), ...sorted.filter((file) => !isWorkingDay(file))];
  }
}

export default defineConfig({
  define: { SCRIPT_ORIGINS: '[]', TEXT_TABLES: JSON.stringify(textTableAddresses) },
  test: {
    ...timeouts,
    // Each worker keeps a browser busy in several processes. With one for every core, the whole run takes longer.
    maxWorkers: '75%',
    sequence: { sequencer: LongestFirst },
    // A project's list is added to this one, whereas a single name would replace it.
    setupFiles: ['tests/support/waitForTimeout.ts'],
    projects: [
      {
        extends: true,
        test: {
          name: 'logic',
          isolate: false,
          setupFiles: ['tests/support/endOfFile.ts', 'src/locale/testing/setup.ts'],
          // One after the other, so that the texts go into the new modules.
          sequence: { setupFiles: 'list' },
          include: ['{src,portal,scripts,bench}/**/*.test.ts'],
          exclude: ['**/*.page.test.ts'],
        },
      },
      {
        extends: true,
        // Not found in advance, and bundling it during a test takes long.
        optimizeDeps: { exclude: ['pdfjs-dist/legacy/build/pdf.worker.min.mjs'] },
        test: {
          name: 'page',
          setupFiles: ['tests/support/freshPage.ts', 'src/locale/testing/setup.ts'],
          include: ['src/**/*.page.test.ts'],
          browser: {
            enabled: true,
            headless: true,
            // Vitest tries the following ports if this one is taken.
            api: { port: 20_000 + (process.pid % 10_000), strictPort: false },
            connectTimeout: 120_000,
            screenshotFailures: false,
            commands: { movePointerAway: ({ page }) => page.mouse.move(-1, -1) },
            provider: playwright({
              // Read when the browser starts, so that the other projects run without one.
              get launchOptions() {
                return launchOptions();
              },
            }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.journey.ts'],
          globalSetup: 'tests/support/globalSetup.ts',
          setupFiles: ['tests/support/eachFile.ts'],
          // Each worker keeps one browser and one service for all of its files, since both take seconds to start.
          isolate: false,
          // The report marks a journey that needed its second attempt with "retry x1". Find out why it did.
          retry: process.env.CI ? 1 : 0,
        },
      },
    ],
  },
});
