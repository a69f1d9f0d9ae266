/*
 * Decides which options an attachment tile offers, in which order, and which of them are drawn
 * disabled. Each call works in two steps: `menuFor` reads the file's flags and the route to pick
 * one builder, and that builder then lists the options for the same file and handlers. Nothing is
 * kept between calls, so a menu reflects the permissions, the route and the clock at the moment it
 * is built. An option is left out when it makes no sense for the file, and is disabled when its
 * handler should explain why it can't be used.
 */
import { App } from '#app/App';
import { isInCampaigns, isInDrafts, isSheetHidden, isViewing } from '#app/routing/currentRoute';
import { dateUtils } from '#base/dates/dateUtils';
import {
  hasAttachmentAccess,
  isAttachmentExpired,
  isAttachmentOwner,
  isBasicAttachment,
} from '#model/files/attachmentRules';
import { fileUtils } from '#model/files/FileUtils';
import { isUnfinished, type UIAttachment } from '#model/files/UIAttachment';
import { isLinkable } from '../files/draft/draftFiles';
import { isDownloadForbidden } from '../files/fileContext';
import { menuOption, type TileMenuOption } from './TileMenuOption';

/** What the options of an attachment tile do. Each handler checks its own preconditions and explains a refusal. */
export interface AttachmentMenuHandlers {
  onPreviewAttachmentClick(): void;
  /**
   * Serves the files of a draft or a new message, whereas `onPreviewAttachmentClick` serves the
   * other menus and also opens a document for signing.
   */
  onPrePreviewAttachmentClick(): void;
  onDownloadAttachmentClick(): void;
  onDownloadOriginalAttachmentClick(): void;
  onTrackleafAttachmentClick(event: Event): void;
  onDetailAttachmentClick(): void;
  onBeginRemoveAttachment(): void;
  onBeginMoveToESignature(): void;
  onDeadlineAttachmentClick(): void;
  /**
   * `designOption` picks one of the five design handlers. This one and the popup one belong to an
   * enabled option; the mobile, unavailable and campaign ones belong to an option that is drawn
   * disabled.
   */
  onDesignAttachmentClick(): void;
  onDesignAttachmentMobileClick(): void;
  onDesignAttachmentPopupClick(): void;
  onDesignAttachmentUnavailableClick(): void;
  onDesignAttachmentCampaignClick(): void;
}

type Menu = (file: UIAttachment, handlers: AttachmentMenuHandlers) => TileMenuOption[];

/** The menu of an attachment tile, chosen by the file's state and by the screen. */
export const getSlideInMenuOptions: Menu = (file, handlers) => menuFor(file)(file, handlers);

/**
 * The first match wins, so the order of the tests matters. The builders are constants defined
 * further down, so this can run only after the module has been evaluated.
 */
function menuFor(file: UIAttachment): Menu {
  const { meta, isEsignature } = file;
  // Comes first so that a viewer gets the reading menu even if the design view is enabled or a
  // signature is still required.
  if (isLinkable(file) && meta.isViewer) return getESignatureSlideInOptionsSigned;
  if (meta.designViewEnabled) return getESignatureDraftSlideInOptions;
  const isOfDraft = file.isDraft || file.dataFileGuid;
  // For example, an unfinished file with neither draft mark gets the upload menu while a message
  // is being viewed, but the compose or design menu elsewhere.
  if (isUnfinished(file) || isOfDraft) {
    if (isViewing() && !isOfDraft) return getUploadingSlideInOptions;
    return isEsignature ? getESignatureDraftSlideInOptions : getComposeSlideInOptions;
  }
  // Only an explicit false counts: a file whose `readonly` is undefined goes on to the reading
  // menus.
  if (file.options.readonly === false && !isLinkable(file)) return getDraftSlideInOptions;
  if (!isEsignature) return getNormalSlideInOptions;
  // Once the deadline has passed, a document that still requires a signature gets the menu that
  // starts with a preview instead of signing.
  const awaitsSignature = file.eSignatureRequired && !dateUtils.isPastTime(file.eSignatureDeadline);
  return awaitsSignature ? getESignatureSlideInOptions : getESignatureSlideInOptionsSigned;
}

/**
 * An undefined `hasAccess` is not a loss of access; an explicit false in either place is enough.
 */
const hasLostAccess = ({ hasAccess, originalData }: UIAttachment) =>
  hasAccess === false || originalData?.hasAccess === false;

/**
 * Basic attachments and the user's own pass at once, so expiry and a download ban count only for
 * the files of others, which must meet all three conditions.
 */
const mayDownload = (file: UIAttachment) =>
  isBasicAttachment(file) ||
  isAttachmentOwner(file) ||
  (hasAttachmentAccess(file) && !isAttachmentExpired(file) && !isDownloadForbidden(file));

/**
 * Returns a list to be spread into a menu, where an empty one adds nothing. The options are
 * arguments, so they are built even when the condition is false.
 */
const onlyIf = (condition: boolean, ...options: TileMenuOption[]) => (condition ? options : []);

const sheetOption = (handlers: AttachmentMenuHandlers, isEnabled: boolean) =>
  onlyIf(!isSheetHidden(), menuOption('sheet', handlers.onTrackleafAttachmentClick, isEnabled));

const getNormalSlideInOptions: Menu = (file, handlers) => {
  // With no access left, the menu is empty rather than a list of disabled options.
  if (hasLostAccess(file)) return [];
  // Campaigns disable the preview and the details but not the download, which follows
  // `mayDownload` alone.
  const mayOpen = hasAttachmentAccess(file) && !isInCampaigns();
  return [
    ...onlyIf(file.canPreview, menuOption('preview', handlers.onPreviewAttachmentClick, mayOpen)),
    menuOption('download', handlers.onDownloadAttachmentClick, mayDownload(file)),
    ...onlyIf(!isBasicAttachment(file), ...sheetOption(handlers, mayOpen)),
  ];
};

/**
 * The signed and unsigned menus differ only in their first option. Both downloads follow the same
 * rule, and the details depend on access alone.
 */
function documentMenu(first: TileMenuOption, file: UIAttachment, handlers: AttachmentMenuHandlers): TileMenuOption[] {
  if (hasLostAccess(file)) return [];
  return [
    first,
    menuOption('download', handlers.onDownloadAttachmentClick, mayDownload(file)),
    menuOption('downloadOriginal', handlers.onDownloadOriginalAttachmentClick, mayDownload(file)),
    ...sheetOption(handlers, hasAttachmentAccess(file)),
  ];
}

const getESignatureSlideInOptions: Menu = (file, handlers) =>
  documentMenu(menuOption('sign', handlers.onPreviewAttachmentClick, hasAttachmentAccess(file)), file, handlers);

const getESignatureSlideInOptionsSigned: Menu = (file, handlers) => {
  // Without a preview the option stays in the menu, disabled, whereas the normal menu omits it.
  const mayPreview = hasAttachmentAccess(file) && file.canPreview;
  return documentMenu(menuOption('preview', handlers.onPreviewAttachmentClick, mayPreview), file, handlers);
};

const getESignatureDraftSlideInOptions: Menu = (file, handlers) => [
  designOption(file, handlers),
  menuOption('previewOriginal', handlers.onPrePreviewAttachmentClick, file.canPreview && !isInCampaigns()),
  menuOption('deadline', handlers.onDeadlineAttachmentClick, App.portalPermissionsManager.isESignatureDeadlineEnabled),
  menuOption('deleteFile', handlers.onBeginRemoveAttachment),
];

/**
 * Each refusal has its own handler, so the order decides which reason the user gets: on a mobile
 * device within campaigns, it is the campaign one.
 */
function designOption(file: UIAttachment, handlers: AttachmentMenuHandlers): TileMenuOption {
  if (isInCampaigns()) return menuOption('design', handlers.onDesignAttachmentCampaignClick, false);
  if (App.platformInfo.isMobile) return menuOption('design', handlers.onDesignAttachmentMobileClick, false);
  if (!file.meta.designViewEnabled) return menuOption('design', handlers.onDesignAttachmentUnavailableClick, false);
  const needsOwnWindow = App.portalPermissionsManager.isESignatureDesignInAppDisabled;
  return menuOption(
    'design',
    needsOwnWindow ? handlers.onDesignAttachmentPopupClick : handlers.onDesignAttachmentClick,
  );
}

/**
 * Preview and download are shown disabled during the upload, and their handlers still answer a
 * click. Only the details are enabled.
 */
const getUploadingSlideInOptions: Menu = (file, handlers) => [
  ...onlyIf(file.canPreview, menuOption('preview', handlers.onPreviewAttachmentClick, false)),
  menuOption('download', handlers.onDownloadAttachmentClick, false),
  menuOption('uploadDetails', handlers.onDetailAttachmentClick),
];

const getComposeSlideInOptions: Menu = (file, handlers) => {
  const remove = menuOption('deleteFile', handlers.onBeginRemoveAttachment);
  // A file of an unsupported kind can't be moved to the signature documents either, so its menu
  // has one option instead of three.
  if (!fileUtils.supportsPreview(file)) return [remove];
  return [
    menuOption('preview', handlers.onPrePreviewAttachmentClick, !isInCampaigns()),
    remove,
    menuOption('moveToESignature', handlers.onBeginMoveToESignature),
  ];
};

const getDraftSlideInOptions: Menu = (file, handlers) => {
  // `menuFor` sends every editable file that is not linkable here, documents included, and those
  // need the design menu.
  if (file.isEsignature) return getESignatureDraftSlideInOptions(file, handlers);
  return [
    ...onlyIf(file.canPreview, menuOption('preview', handlers.onPreviewAttachmentClick)),
    ...onlyIf(file.meta.isCompleted, menuOption('download', handlers.onDownloadAttachmentClick)),
    menuOption('deleteFile', handlers.onBeginRemoveAttachment),
    // a new message may have begun with files of earlier ones, where they would become documents too
    ...onlyIf(
      isInDrafts() && isAttachmentOwner(file),
      menuOption('moveToESignature', handlers.onBeginMoveToESignature),
    ),
  ];
};
