/*
 * Registers the journey hooks afresh for every test file, as `journey.ts` itself stays loaded.
 */
import { registerHooks } from './journey.ts';

registerHooks();
