// @ts-expect-error The package has no types for this file.
import { WorkerMessageHandler } from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs';
import { fetchOverGaps } from './fetchOverGaps';
import { addMissingFeatures } from './missingFeatures';

// Early enough, since the renderer uses none of them before its first message.
addMissingFeatures();
if (!('document' in globalThis)) globalThis.fetch = fetchOverGaps;

/** Imported by the renderer where the browser starts no worker. */
export { WorkerMessageHandler };
