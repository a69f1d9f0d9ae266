import { html, nothing, type TemplateResult } from 'lit-html';
import { createRef, ref } from 'lit-html/directives/ref.js';
import { versionCompare, versionLabel } from '#app/portal/buildGates';
import { Locale } from '#locale/Locale';
import { fullName } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { askRenewing } from '#service/transport/ask';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import { displayName } from '../OpenDocument';
import type { Preview } from '../Preview';
import { onOutcome } from './outcome';
import { showQuestion } from './question';
import { signingNotices } from './refusals';

/** Asks for the user's confirmation and reason, and declines the open document. */
export async function onDeclineESignature(preview: Preview): Promise<void> {
  const { signlist } = preview.record;
  if (!signlist || preview.isBusy) return;
  const texts = Locale.ESIGNATURE;
  const hint = Locale.View.ESIGN_DECLINE_OPTIONAL;
  const field = createRef<HTMLTextAreaElement>();
  const reasonField = html`
    <textarea id="esign-decline-reason" class="esign-decline-inputs" rows="3" placeholder=${hint} aria-label=${hint} ${ref(field)}></textarea>`;
  const takesReason = versionCompare(MessagingAPI.buildVersion, versionLabel.RC5plus) >= 0;

  const { answer } = showQuestion(
    html`${consequences(signlist)} ${takesReason ? reasonField : nothing}`,
    {
      title: texts.REJECT_ESIGN_CONFIRM_TITLE,
      confirmText: texts.REJECT_ESIGN_CONFIRM_BUTTON,
      cancelText: texts.CANCEL_BUTTON,
    },
    preview.signal,
  );
  if (await answer) await declineESignature(preview, field.value?.value ?? '');
}

function consequences(signlist: SignatureRecord[]): TemplateResult {
  const { REJECT_ESIGN_CONFIRM_MESSAGE, REJECT_ESIGN_CONFIRM_EXTRA_USER } = Locale.ESIGNATURE;
  const others = signlist.flatMap(({ user }) => (user?.email && !isOwnAddress(user.email) ? user : []));
  if (others.length === 0) return html`<p>${REJECT_ESIGN_CONFIRM_MESSAGE}</p>`;
  return html`
    <p>${REJECT_ESIGN_CONFIRM_MESSAGE}${REJECT_ESIGN_CONFIRM_EXTRA_USER}</p>
    <div class="esignature-extra-list">${others.map((user) => html`<div>${fullName(user)} (${user.email})</div>`)}</div>`;
}

async function declineESignature(preview: Preview, reason: string): Promise<void> {
  const { signal, record } = preview;
  if (signal.aborted) return;
  preview.showLoader(Locale.ESIGNATURE.REJECT_ESIGN_LOADING, { isCancellable: false });
  const request = askRenewing((done) => ServiceAttachment.declineAttachment(record.guid, reason, done));
  const order = { kind: 'decline', guid: record.guid, name: displayName(record) } as const;
  const answer = await carryOut(order, () => request);
  forgetDetails();
  preview.hideLoader();
  if (answer.responseStatus) {
    const notices = signingNotices(answer, () => void preview.reopen());
    tellUndone(order, answer, notices);
    return;
  }
  await onOutcome('declined', record.guid, preview, reason);
}
