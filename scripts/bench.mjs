// Runs the measurements in bench/. With arguments, only those whose file name contains one of them.
import { runnerImport } from 'vite';

const { module } = await runnerImport('./bench/support/run.ts', { logLevel: 'error' });
process.exit((await module.runBench(process.argv.slice(2))) ? 0 : 1);
