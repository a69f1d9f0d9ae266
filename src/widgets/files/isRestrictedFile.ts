/*
 * Checks a file against two rules of the portal, the forbidden extensions from the service's
 * settings and a size limit that applies without secure mail, and publishes the alerts itself. The
 * checks are independent, so the result is true if either one fails.
 */
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { extensionOf } from '#model/files/fileLook';

/** The largest file that a portal without secure mail accepts. */
const secureEmailDisabledFileSize = { bytes: 50 * 1024 * 1024, display: '50MB' };

/** Whether the portal refuses this file for its extension or its size. Shows an alert for each reason. */
export function isRestrictedFile({ name, size, type }: Pick<File, 'name' | 'size' | 'type'>): boolean {
  const texts = Locale.Trackleaf;
  const isForbidden = hasForbiddenExtension(name);
  if (isForbidden) {
    const text = `${texts.RESTRICTED_FILE_CONTENT_PREFIX}${type}${texts.RESTRICTED_FILE_CONTENT_SUFFIX}`;
    vent.pub('alert:event', { title: texts.RESTRICTED_FILE_TITLE, text });
  }
  // The limit itself is still allowed: 52,428,800 bytes pass and one byte more is refused.
  const isTooLarge = !App.portalPermissionsManager.isSecureEmailEnabled && size > secureEmailDisabledFileSize.bytes;
  if (isTooLarge) vent.pub('alert:event', tooLargeNotice(secureEmailDisabledFileSize.display));
  return isForbidden || isTooLarge;
}

export function tooLargeNotice(limit: string): { title: string; text: string } {
  const { TITLE, MESSAGE } = Locale.Trackleaf.ATTACHMENTS_SECURE_EMAIL_DISABLE;
  return { title: TITLE, text: fill(MESSAGE, { '{size}': limit }) };
}

function hasForbiddenExtension(fileName: string): boolean {
  // Without this setting no extension is forbidden.
  const { enabled, extensions = [] } = Service.getData('settings', 'restrictedExtensions') ?? {};
  const extension = extensionOf(fileName).toLowerCase();
  // Case and surrounding spaces don't matter, so an entry " EXE " matches "setup.exe". An empty
  // extension is never forbidden.
  return Boolean(enabled && extension) && extensions.some((entry) => entry.trim().toLowerCase() === extension);
}
