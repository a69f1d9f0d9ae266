import { App } from '#app/App';
import type { PortalPermissions } from '#app/permissions/permissions';
import { ownAddress } from '#service/session/storedSession';

/** Who looks at the sheet, and what the portal allows them. */
export interface Viewer {
  email: string | undefined;
  isGuest: boolean;
  permissions: Readonly<PortalPermissions>;
}

export const currentViewer = (): Viewer => ({
  email: ownAddress(),
  isGuest: App.userPermissionsManager.isGuestUser,
  permissions: App.portalPermissionsManager,
});
