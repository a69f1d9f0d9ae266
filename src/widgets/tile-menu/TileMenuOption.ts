import { Locale } from '#locale/Locale';

/** One option of a tile's menu. A menu is a list of them, in display order. */
export interface TileMenuOption {
  /** Identifies the option, and is its style class. */
  base_class: string;
  icon_class: string;
  /** A text of the text table. It may contain a line break, so it is rendered as markup. */
  locale: string;
  /** The label is not shown; it names the option for screen readers and as its tooltip. */
  isIconOnly?: boolean;
  /** False draws the option disabled. Its handler still runs, and explains the refusal. */
  isEnabled?: boolean;
  clickHandler(event: MouseEvent): void;
}

type CatalogueEntry = [baseClass: string, iconClass: string, label: () => string, isIconOnly?: boolean];

/** How every option looks, in the menus of attachment tiles and of list rows. */
const catalogue = {
  preview: ['preview', 'icon-eye', () => Locale.Trackleaf.PREVIEW],
  previewOriginal: ['preview', 'icon-eye', () => Locale.Trackleaf.PREVIEW_ORIGINAL],
  download: ['archive', 'icon-download', () => Locale.Trackleaf.DOWNLOAD],
  downloadOriginal: ['archive-orig', 'icon-file-text', () => Locale.Trackleaf.DOWNLOAD_ORIGINAL],
  sheet: ['details', 'icon-tags', () => Locale.Trackleaf.MESSAGE_DETAILS],
  uploadDetails: ['details', 'icon-file-text', () => Locale.Trackleaf.DETAIL],
  deleteFile: ['delete', 'icon-trash-bin', () => Locale.Attachment.DELETE],
  moveToESignature: ['move', 'icon-ribbon-b', () => Locale.Attachment.MOVE_TO_ESIGN],
  sign: ['sign', 'icon-ribbon-b', () => Locale.ESIGNATURE.REVIEW_SIGN],
  design: ['design', 'icon-design', () => Locale.ESIGNATURE.DESIGN_BUTTON],
  deadline: ['deadline', 'icon-calendar-custom', () => Locale.ESIGNATURE.DEADLINE_BUTTON],
  print: ['print', 'icon-print', () => Locale.Message.PRINT],
  reply: ['reply', 'icon-reply', () => Locale.Message.REPLY],
  replyAll: ['reply-all', 'icon-reply-all', () => Locale.Message.REPLY_ALL],
  forward: ['forward', 'icon-forward', () => Locale.Message.FORWARD],
  replyOrForward: ['reply-forward', 'icon-reply', () => `${Locale.Message.REPLY} / ${Locale.Message.FORWARD}`, true],
  move: ['move', 'icon-folder', () => Locale.Message.MOVE, true],
  delete: ['delete', 'icon-trash-bin', () => Locale.Message.DELETE],
  dismiss: ['delete-notification', 'icon-checkmark-circled', () => Locale.Notification.DISMISS_BASIC_MESSAGE],
  recall: ['recall', 'icon-recall', () => Locale.Message.RECALL],
  restore: ['restore', 'icon-circle-arrows', () => Locale.Message.RESTORE],
  accept: ['accept', 'icon-accept-outline', () => Locale.Calendar.ACCEPT],
  maybe: ['maybe', 'icon-maybe-outline', () => Locale.Calendar.MAYBE],
  decline: ['decline', 'icon-decline-outline', () => Locale.Calendar.DECLINE],
  compose: ['compose', 'icon-plus', () => Locale.Compose.COMPOSE],
  composeFile: ['compose-attachment', 'icon-lock-note', () => Locale.Compose.COMPOSE_FILE],
  composeDocument: ['compose-esign', 'icon-ribbon-note', () => Locale.Compose.COMPOSE_ESIGN],
} satisfies Record<string, CatalogueEntry>;

export type MenuOptionName = keyof typeof catalogue;

/** An option of the catalogue, labelled in the current language. */
export function menuOption(
  name: MenuOptionName,
  clickHandler: TileMenuOption['clickHandler'],
  isEnabled = true,
): TileMenuOption {
  const [base_class, icon_class, label, isIconOnly = false]: CatalogueEntry = catalogue[name];
  return { base_class, icon_class, locale: label(), isIconOnly, isEnabled, clickHandler };
}
