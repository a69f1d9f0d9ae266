/*
 * Picks the localized name for a document or a file.
 */
import { Locale } from '#locale/Locale';

export const fileTitle = (isDocument: boolean): string =>
  isDocument ? Locale.Trackleaf.ESIGN_DOCUMENT : Locale.Trackleaf.SECURE_FILE;
