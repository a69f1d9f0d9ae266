// Hands a download address to the browser or the host, which saves the file. No byte passes through the page.

import { App } from '#app/App';
import { isSafari } from '#app/platform/userAgent';
import { versionCompare, versionLabel } from '#app/portal/buildGates';
import { isSheetOnly } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { K7Service } from '#service/k7/K7Service';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { onRefusal } from '#view/onRefusal';
import { fileNotices, showNotice } from '../fileNotices';

/**
 * The download-ready popup. Browsers allow the download because it follows the user's click on this popup. The download
 * is still valid when the user has gone to another item.
 */
export function confirmDownload(text: string, onConfirmed: () => void): void {
  vent.pub('confirm:event', {
    title: Locale.Trackleaf.SECURE_DOWNLOAD,
    text,
    confirmText: Locale.Trackleaf.CLICK_HERE_TO_DOWNLOAD,
    cancelText: Locale.ESIGNATURE.CLOSE_BUTTON,
    answersAtOnce: true,
    outlivesItem: true,
    callback: (isConfirmed) => isConfirmed && onConfirmed(),
  });
}

export function openDownload(address: string): void {
  if (App.mode === 'mobile') openInSystemBrowser(address);
  else if (App.mode === 'o365' || (App.mode === 'chrome' && isSheetOnly())) openInNewWindow(address);
  else followLink(address);
}

export function openInSystemBrowser(address: string): void {
  window.open(address, '_system', 'location=yes');
}

function openInNewWindow(address: string): void {
  window.open(address, '_blank', 'noreferrer');
}

/** Saves the file without leaving the page. */
export function followLink(address: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.rel = 'noreferrer';
  // the response names the file; the attribute keeps the click from counting as leaving the page
  link.download = '';
  // the attribute is ignored for another origin; on iOS, a browser may ignore a frame's download
  if (link.origin !== location.origin && !App.platformInfo.isIOS) link.target = createDownloadFrame().name;
  link.click();
}

/** Time for the service to respond, after which the frame is no longer needed. */
const frameLifetime = 600_000;

/** A hidden frame that shows an alert if it receives a page, which tells of an error, instead of a download. */
function createDownloadFrame(): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.name = `download-${crypto.randomUUID()}`;
  frame.hidden = true;
  frame.addEventListener('load', () => {
    const isEmpty = frame.contentDocument !== null;
    if (isEmpty) return;
    frame.remove();
    showNotice(fileNotices.fileGone());
  });
  document.body.append(frame);
  setTimeout(() => frame.remove(), frameLifetime);
  return frame;
}

const isOlderThan = (gate: string) => versionCompare(MessagingAPI.buildVersion, gate) < 0;

export const hasDownloadTokens = (): boolean => !isOlderThan(versionLabel.JUNE2016);

/** The download of servers that have no download tokens. */
export function openLegacyPage(file: UIAttachment): void {
  const portal = (App.getPref().webUrl ?? '').replace('web/', '');
  const query = new URLSearchParams({ t: K7Service.token, at: Upload.findGuid(file), F: 'Y' });
  const address = `${portal}services/downloads/attachments.aspx?${query}`;
  if (App.platform === 'mobile') openInSystemBrowser(address);
  else if (isOlderThan(versionLabel.P5)) openInNewWindow(address);
  else if (isSafari()) followLink(address);
  else if (file.isEsignature) fetchDocument(file);
  else openInNewWindow(address);
}

function fetchDocument(file: UIAttachment): void {
  ServiceAttachment.downloadAttachment(Upload.findGuid(file), file.fileName, true, (answer) => {
    if (answer.responseStatus) onRefusal(answer, () => fetchDocument(file));
  });
}
