import { notificationRoutes } from './channel/notificationSessions.ts';
import { downloadRoutes, openDownloadRoutes, zipControlRoutes } from './files/downloads.ts';
import { fileRoutes } from './files/files.ts';
import { signatureRoutes } from './files/signatures.ts';
import { uploadControlRoutes, uploadRoutes } from './files/uploads.ts';
import { arrivalRoutes } from './messages/arrivals.ts';
import { campaignControlRoutes } from './messages/campaignControl.ts';
import { campaignRoutes } from './messages/campaigns.ts';
import { composeRoutes } from './messages/compose.ts';
import { labelRoutes } from './messages/labels.ts';
import { messageRoutes } from './messages/messages.ts';
import { trackingControlRoutes, trackingRoutes } from './messages/tracking.ts';
import type { Routes } from './routes.ts';

/** All message and file routes. Downloads come last, because `/attachments/{guid}` would shadow other routes. */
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

export const vaultControlRoutes: Routes = {
  ...zipControlRoutes,
  ...arrivalRoutes,
  ...campaignControlRoutes,
  ...trackingControlRoutes,
  ...uploadControlRoutes,
};
