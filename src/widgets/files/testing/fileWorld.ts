// A signed-in page for tests of the rules and actions on files.
import { App, provide } from '#app/App';
import type { PortalPermissions } from '#app/permissions/permissions';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import { isComposition, type RouteRecord } from '#app/routing/route';
import { addSlices, logoutSuccess, store } from '#app/store';
import { attachmentsInfoSlice } from '#model/files/attachmentsInfo';
import { type AttachmentSource, formatAttachment, type UIAttachment } from '#model/files/UIAttachment';
import { pageOwner } from '#service/session/pageOwner';

export const me = 'petra@acme.example';

export interface World {
  route?: RouteRecord;
  portal?: Partial<PortalPermissions>;
  platform?: Partial<PlatformInfo>;
  mode?: typeof App.mode;
  isSheetOnly?: boolean;
}

export const routes = {
  inbox: { module: 'm', folder: 'am', action: 'v', guid: 'message' },
  drafts: { module: 'm', folder: 'd', action: 'c' },
  compose: { module: 'm', folder: 'am', action: 'c' },
  campaign: { module: 'c', folder: '_', action: 'v' },
} satisfies Record<string, RouteRecord>;

const permitted: Partial<PortalPermissions> = {
  isSecureEmailEnabled: true,
  isAttachmentPreviewEnabled: true,
  isPreSendPreviewEnabled: true,
  isAllowDownloadOnFYEOEnabled: true,
  isDownloadAllAttachmentsEnabled: true,
  isESignatureComposeEnabled: true,
  isESignatureDesignEnabled: true,
  isESignatureDeadlineEnabled: true,
};

/** Starts from an empty slice, an open message on a desktop, and a portal that permits everything. */
export function useWorld({
  route = routes.inbox,
  portal,
  platform,
  mode = 'regular',
  isSheetOnly = false,
}: World = {}) {
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  store.dispatch(logoutSuccess());
  pageOwner.emailAddress = me;
  App.Globals.route = route;
  provide({
    mode,
    singleMode: { enabled: isSheetOnly, tlOnly: isSheetOnly, hideTL: false },
    platformInfo: { isMobile: false, ...platform } as PlatformInfo,
    portalPermissionsManager: { ...permitted, ...portal } as typeof App.portalPermissionsManager,
  });
}

export type FileChanges = Partial<AttachmentSource>;

export const record = (changes: FileChanges = {}): AttachmentSource => ({
  guid: 'a-1',
  fileName: 'Offer.pdf',
  fileSize: 1000,
  type: 'Normal',
  status: 'Completed',
  uploadDate: new Date().toISOString(),
  uploadedBy: 'gustav@acme.example',
  canPreview: true,
  hasAccess: true,
  ...changes,
});

/** A file of the message that is read or written at the current route. */
export const tile = (changes?: FileChanges): UIAttachment =>
  formatAttachment({
    attachment: record(changes),
    messageStatus: 'Active',
    readonly: !isComposition(App.Globals.route ?? {}),
  });

export const fyeo = { attachmentOptions: { fyeoType: 'UniquePassword' as const } };
export const confidential = { attachmentOptions: { fyeoType: 'AccountPassword' as const } };
export const viewed = { type: 'ESignature' };
export const toSign = { ...viewed, eSignatureRequired: true };
export const longAgo = '2020-01-01T12:00:00Z';
