import type { Plugin } from 'vite';
import { createPortal } from './service.ts';

/** Mounts the local service in Vite's dev and preview servers, so that it shares the application's port. */
export const portal = (): Plugin => ({
  name: 'portal',
  configureServer: ({ middlewares, httpServer }) => void middlewares.use(createPortal(httpServer)),
  configurePreviewServer: ({ middlewares, httpServer }) => void middlewares.use(createPortal(httpServer)),
});
