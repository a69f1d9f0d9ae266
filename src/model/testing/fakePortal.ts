import { provide } from '#app/App';
import { Globals } from '#app/Globals';
import type { PortalPermissionsManager, UserPermissionsManager } from '#app/permissions/permissionManagers';
import type { PortalPermissions } from '#app/permissions/permissions';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import type { ServiceSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import type { RouteRecord } from '#app/routing/route';
import { useEnglish } from '#locale/testing/useEnglish';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { pageOwner } from '#service/session/pageOwner';
import { Data } from '#service/user/userSettings';
import type { UserContact, UserContactsController } from '../people/UserContact';

interface Scene {
  route?: RouteRecord;
  permissions?: Partial<PortalPermissions>;
  settings?: ServiceSettings;
  platform?: Partial<PlatformInfo>;
  contacts?: Array<Partial<UserContact>>;
  isGuest?: boolean;
}

export const PETRA = 'petra@acme.example';
export const GUSTAV = 'gustav@acme.example';

/** Sets everything that the shared rules read. Petra is signed in, in her inbox, on a desktop. */
export function fakePortal(scene: Scene = {}): void {
  const {
    isGuest = false,
    route = { module: 'm', folder: 'am' },
    permissions = {},
    settings = {},
    platform = {},
    contacts = [],
  } = scene;
  pageOwner.emailAddress = PETRA;
  Data.settings = { emailAddress: PETRA, userGroup: { type: isGuest ? 'Guest' : 'Professional' } };
  Service.setData('settings', settings);
  useEnglish();
  Globals.route = route;
  const getContactByKey = (key: keyof UserContact, value: unknown) =>
    contacts.find((contact) => contact[key] === value) ?? false;
  provide({
    portalPermissionsManager: permissions as PortalPermissionsManager,
    userPermissionsManager: { isGuestUser: isGuest } as UserPermissionsManager,
    platformInfo: platform as PlatformInfo,
    userContactsController: { getContactByKey } as UserContactsController,
  });
}

/** A complete PDF from Gustav. */
export const fakeFile = (fields: Partial<AttachmentRecord> = {}): AttachmentRecord => ({
  guid: 'aa-01',
  fileName: 'Offer.pdf',
  fileSize: 1536,
  type: 'Normal',
  status: 'Completed',
  uploadDate: new Date(2026, 2, 1, 9, 5).toISOString(),
  uploadedBy: GUSTAV,
  canPreview: true,
  ...fields,
});
