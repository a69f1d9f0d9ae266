import { html, nothing } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ask } from '#service/transport/ask';

/** What the support team needs to find an item. */
export interface SupportInfo {
  kind: 'message' | 'basic' | 'file' | 'document';
  /** The guid, or a mailbox's own id of a mail. */
  id: string;
  /** As the sheet shows them. */
  date: string;
  status: string;
}

type Row = [label: string, value: string];

/**
 * Shows an item's tracking number, with its QR code where the portal has them. A desktop can copy the text. Nothing opens
 * if the item, and with it the button that was pressed, has gone from the screen before the code arrives.
 */
export async function showSupportPopup(info: SupportInfo, button: Element): Promise<void> {
  const { PORTAL_NAME, STATUS_WITH_COLON, COPY_TO_CLIPBOARD, URL_WITH_COLON } = Locale.Trackleaf;
  const { title, idLabel, dateLabel, note } = textsOf(info);
  const qrCode = await loadQrCode(info);
  if (!button.isConnected) return;
  const described: Row[] = [
    [PORTAL_NAME, App.getPref().penName ?? ''],
    [dateLabel, info.date],
    [STATUS_WITH_COLON, info.status],
  ];
  const id: Row = [idLabel, info.kind === 'basic' ? info.id : convertGuid(info.id)];
  const rows = qrCode ? [...described, id] : [id, ...described];
  const message = html`
    <div class="support-info">
      ${qrCode ? html`<figure><img src=${qrCode} alt=""><figcaption>${note}</figcaption></figure>` : nothing}
      <dl class="facts">${rows.map(([label, value]) => html`<div><dt>${label}</dt><dd>${value}</dd></div>`)}</dl>
    </div>`;
  if (App.platformInfo.isMobile) return vent.pub('alert:event', { title, message, showConfirmButton: false });

  const lines = [...rows.map((row) => row.join(' ')), ...(qrCode ? [] : ['']), `${URL_WITH_COLON} ${location.href}`];
  vent.pub('confirm:event', {
    title,
    message,
    confirmText: COPY_TO_CLIPBOARD,
    callback: (isConfirmed) => isConfirmed && copy(lines.join('\n')),
  });
}

function textsOf({ kind }: SupportInfo) {
  const texts = Locale.Trackleaf;
  if (kind === 'message' || kind === 'basic') {
    const { SUPPORT_INFO, MESSAGE_ID, DATE_CREATED, MESSAGE_SUPPORT_QRCODE_NOTE } = texts;
    return { title: SUPPORT_INFO, idLabel: MESSAGE_ID, dateLabel: DATE_CREATED, note: MESSAGE_SUPPORT_QRCODE_NOTE };
  }
  const isFile = kind === 'file';
  return {
    title: isFile ? texts.FILE_SUPPORT_INFO : texts.DOCUMENT_SUPPORT_INFO,
    idLabel: isFile ? texts.FILE_ID : texts.DOC_ID,
    dateLabel: texts.UPLOADED_ON,
    note: isFile ? texts.FILE_SUPPORT_QRCODE_NOTE : texts.DOCUMENT_SUPPORT_QRCODE_NOTE,
  };
}

/** The image's data address; undefined if the portal has no QR codes or the request fails. */
async function loadQrCode({ kind, id }: SupportInfo): Promise<string | undefined> {
  const { isMessageQrCodesEnabled, isAttachmentQrCodesEnabled } = App.portalPermissionsManager;
  if (kind === 'basic' || !(kind === 'message' ? isMessageQrCodesEnabled : isAttachmentQrCodesEnabled))
    return undefined;
  const answer = await ask<string>((callback) =>
    kind === 'message'
      ? ServiceMessage.downloadMessageQrCode({ messageGuid: id }, callback)
      : ServiceAttachment.downloadAttachmentQrCode({ attachmentGuid: id }, callback),
  );
  return typeof answer === 'string' ? answer : undefined;
}

async function copy(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    // a host page's frame may withhold the clipboard, so the user gets the text to copy by hand
    vent.pub('alert:event', { title: Locale.Trackleaf.COPY_TO_CLIPBOARD, text });
  }
}
