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

type CatalogueEntry = [baseClass: string, iconClass: string, label: () => string];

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
} satisfies Record<string, CatalogueEntry>;

export type MenuOptionName = keyof typeof catalogue;

/** An option of the catalogue, labelled in the current language. */
export function menuOption(
  name: MenuOptionName,
  clickHandler: TileMenuOption['clickHandler'],
  isEnabled = true,
): TileMenuOption {
  const [base_class, icon_class, label] = catalogue[name];
  return { base_class, icon_class, locale: label(), isEnabled, clickHandler };
}
