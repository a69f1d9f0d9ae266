import type { Plugin } from 'vite';
import { createPortal } from './service.ts';

/** Lets Vite's servers answer as the service too: one process, one port. */
export const portal = (): Plugin => ({
  name: 'portal',
  configureServer: ({ middlewares }) => void middlewares.use(createPortal()),
  configurePreviewServer: ({ middlewares }) => void middlewares.use(createPortal()),
});
