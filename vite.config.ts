/*
 * Configures the development server, the preview and the build of a single-page app, whose plugins
 * come mostly from the local scripts.
 */
import { defineConfig } from 'vite';
import { portal } from './portal/plugin.ts';
import { codeLoading } from './scripts/codeLoading.ts';
import { contentPolicy } from './scripts/contentPolicy.ts';
import { firstScreen } from './scripts/firstScreen.ts';
import { licenses } from './scripts/licenses.ts';
import { pdfFiles, workerExports } from './scripts/pdfFiles.ts';
import { startAdvice } from './scripts/startAdvice.ts';
import { textTables } from './scripts/textTables.ts';
import { withoutIndents } from './scripts/withoutIndents.ts';

/**
 * In mock mode the first entry is false, which Vite skips, so the app runs without the portal
 * plugin. With strictPort, a taken port stops the start instead of moving to 8081.
 */
export default defineConfig(({ mode }) => ({
  appType: 'spa',
  build: { target: 'es2022' },
  worker: { format: 'es', plugins: () => [workerExports()] },
  server: { port: Number(process.env.PORT ?? 8080), strictPort: true },
  preview: { port: Number(process.env.PORT ?? 8080), strictPort: true },
  plugins: [
    mode !== 'mock' && portal(),
    codeLoading(),
    withoutIndents(),
    textTables(),
    firstScreen(),
    pdfFiles(),
    contentPolicy(),
    licenses(),
    startAdvice(),
  ],
}));
