import { arrivalRoutes } from './arrivals.ts';
import { campaignRoutes } from './campaigns.ts';
import { composeRoutes } from './compose.ts';
import { downloadRoutes, openDownloadRoutes } from './downloads.ts';
import { fileRoutes } from './files.ts';
import { labelRoutes } from './labels.ts';
import { messageRoutes } from './messages.ts';
import { notificationRoutes } from './notificationSessions.ts';
import type { Routes } from './routes.ts';
import { signatureRoutes } from './signatures.ts';
import { trackingRoutes } from './tracking.ts';
import { uploadRoutes } from './uploads.ts';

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
