import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';

const executablePath = findChromium();
const launchOptions = { executablePath, args: ['--disable-background-networking', '--disable-component-update'] };

export default defineConfig({
  define: { SCRIPT_ORIGINS: '[]' },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'logic',
          include: ['{src,portal,scripts}/**/*.test.ts'],
          exclude: ['**/*.page.test.ts'],
          sequence: { groupOrder: 1 },
        },
      },
      {
        extends: true,
        test: {
          name: 'page',
          include: ['src/**/*.page.test.ts'],
          fileParallelism: false,
          sequence: { groupOrder: 2 },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.journey.ts'],
          globalSetup: 'tests/served.ts',
          provide: { chromium: executablePath },
          // all files share one service, and arrange what it does
          fileParallelism: false,
          testTimeout: 30_000,
          sequence: { groupOrder: 3 },
        },
      },
    ],
  },
});
