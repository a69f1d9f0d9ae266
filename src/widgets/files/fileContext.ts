// Facts about the route, the host and the portal on which the rules for files depend.
import { App } from '#app/App';
import { Folders, ModuleAction, ModuleNames } from '#app/routing/route';
import { isFYEOAttachment } from '#model/files/attachmentRules';
import type { AttachmentSource } from '#model/files/UIAttachment';

export const isInMessageFolder = (name: 'Draft' | 'Trash'): boolean =>
  App.Globals.route?.module === ModuleNames.Messages &&
  App.Globals.route.folder === Folders[ModuleNames.Messages]?.byName[name];

export const isInDrafts = (): boolean => isInMessageFolder('Draft');

export const isInCampaigns = (): boolean => App.Globals.route?.module === ModuleNames.Campaigns;

export const isInESignatures = (): boolean => App.Globals.route?.module === ModuleNames.ESignatures;

export const isViewing = (): boolean => App.Globals.route?.action === ModuleAction.View;

/** The page is a window that shows nothing but the tracking sheet. */
export const isSheetOnly = (): boolean => Boolean(App.singleMode?.enabled && App.singleMode.tlOnly);

export const hasPreview = (): boolean => App.portalPermissionsManager.isAttachmentPreviewEnabled;

export const isDownloadForbidden = (file: Partial<AttachmentSource>): boolean =>
  isFYEOAttachment(file) && !App.portalPermissionsManager.isAllowDownloadOnFYEOEnabled;
