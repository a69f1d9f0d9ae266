import { arrivalRoutes } from './arrivals';
import { campaignRoutes } from './campaigns';
import { composeRoutes } from './compose';
import { downloadRoutes, openDownloadRoutes } from './downloads';
import { fileRoutes } from './files';
import { labelRoutes } from './labels';
import { messageRoutes } from './messages';
import { notificationRoutes } from './notificationSessions';
import type { Routes } from './routes';
import { signatureRoutes } from './signatures';
import { trackingRoutes } from './tracking';
import { uploadRoutes } from './uploads';

/** Everything about secure messages and files. The downloads stand last, since their shortest path fits many. */
export const vaultRoutes: Routes = {
  ...messageRoutes,
  ...composeRoutes,
  ...fileRoutes,
  ...uploadRoutes,
  ...signatureRoutes,
  ...labelRoutes,
  ...campaignRoutes,
  ...notificationRoutes,
  ...trackingRoutes,
  ...downloadRoutes,
};

export const openVaultRoutes: Routes = openDownloadRoutes;

export const vaultControlRoutes: Routes = arrivalRoutes;
