/*
 * Publishes an alert without a confirm button, in the user's language, saying that a feature is
 * disabled.
 */
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';

export function showFeatureUnavailable(): void {
  const { TITLE, CONTENT } = Locale.Popup.GENERAL_FEATURE_DISABLED;
  vent.pub('alert:event', { title: TITLE, message: fillHtml(CONTENT), showConfirmButton: false });
}
