import { defineConfig } from 'vite';
import { portal } from './portal/plugin.ts';
import { codeLoading } from './scripts/codeLoading.ts';
import { contentPolicy } from './scripts/contentPolicy.ts';
import { firstScreen } from './scripts/firstScreen.ts';
import { pdfFiles } from './scripts/pdfFiles.ts';
import { startAdvice } from './scripts/startAdvice.ts';
import { textTables } from './scripts/textTables.ts';

/** Further origins that scripts may come from, divided by blanks. */
const scriptOrigins = (process.env.SCRIPT_ORIGINS ?? '').split(' ').filter(Boolean);

export default defineConfig(({ mode }) => ({
  appType: 'spa',
  build: {
    target: 'es2022',
    license: { fileName: 'licenses.txt' },
  },
  define: { SCRIPT_ORIGINS: JSON.stringify(scriptOrigins) },
  server: { port: Number(process.env.PORT ?? 8080), strictPort: true },
  preview: { port: Number(process.env.PORT ?? 8080), strictPort: true },
  plugins: [
    mode !== 'mock' && portal(),
    codeLoading(),
    textTables(),
    firstScreen(),
    pdfFiles(),
    contentPolicy(scriptOrigins),
    startAdvice(),
  ],
}));
