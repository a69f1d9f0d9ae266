import type { Routes } from './routes';

/** What the portal answers without a session. */
export const openRoutes: Routes = {
  'GET /public/ping': () => ({ version: 1, build: '7.20.20200.1' }),
};
