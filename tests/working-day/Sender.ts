/*
 * Plays Petra, who writes a letter with a document to sign and a large file, sends it, and follows
 * what becomes of it until she recalls it. The methods are steps on a single page and rely on what
 * earlier ones have left there, such as an open message or a list. Three fields carry results from
 * step to step: the PDF before and after signing, and the function that lets the last chunk go.
 * Some steps also need the recipient to have acted in between, for instance to sign or to reply.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { numberedPages } from '../../portal/bytes/previewFiles.ts';
import { save } from '../account/steps.ts';
import { addRecipient, body, notice, press, sendButton, subject, waitUntilClosed } from '../compose/steps.ts';
import {
  boxesOn,
  designView,
  drag,
  pdfPage,
  pointIn,
  skipProcessing,
  tag,
  waitForDesign,
} from '../esignature/boxSteps.ts';
import { holdPrintDialog, paper } from '../print/steps.ts';
import { guest, hold, moduleLink, openFolder, row } from '../support/journey.ts';
import { original } from '../support/translator.ts';
import { cell, sheet } from '../trackleaf/steps.ts';
import { addFiles, chooseInMenu, sha256, tile } from '../upload/steps.ts';
import { downloadedBy, largeFileOnDisk, letter, letterLink, openMessage } from './letter.ts';

const day = 86_400_000;

/** What Petra does, at her desk. */
export class Sender {
  private unsignedPdf?: Buffer;
  private signedPdf?: Buffer;
  /**
   * Set by `addsLargeFile`. `finishesUpload` calls it without a check and throws if the file was
   * not added first.
   */
  private releaseLastChunk?: () => void;

  constructor(private readonly page: Page) {}

  async setsSignature(): Promise<void> {
    const { page } = this;
    await moduleLink(page, 'Settings').click();
    await row(page, 'Email signature').getByRole('link').click();
    await page.getByRole('textbox', { name: 'Signature options' }).click();
    await page.keyboard.type(letter.signature);
    await save(page);
  }

  async writesFormattedText(): Promise<void> {
    const { page } = this;
    await moduleLink(page, 'Secure Messages').click();
    await press(page, 'New');
    await press(page, 'Secure Message');
    await addRecipient(page, guest);
    await subject(page).fill(letter.subject);
    // The signature from `setsSignature` must be in the body before the caret moves to the top, so
    // that the text is typed above it.
    await body(page).getByText(letter.signature).waitFor();
    await body(page).press('Control+Home');
    await press(page, 'Bold');
    await page.keyboard.type(letter.text);
  }

  async addsPdfToSign(): Promise<void> {
    this.unsignedPdf = await numberedPages(2);
    const pdf = { name: `${letter.pdfName}.pdf`, mimeType: 'application/pdf', buffer: this.unsignedPdf };
    await addFiles(this.page, [pdf], true);
    // `and` asks for one element that is both the tile of this document and completed, so another
    // finished file does not end the wait.
    await tile(this.page, letter.pdfName).and(this.page.locator('[data-status=completed]')).waitFor();
    // at 17:00 on the day, which before 5 o'clock is closer to 15 days away
    await tile(this.page, letter.pdfName)
      .getByText(/in 1[45] days/)
      .waitFor();
  }

  async placesTwoBoxes(): Promise<void> {
    const { page } = this;
    await skipProcessing(page);
    await chooseInMenu(page, letter.pdfName, /Design/);
    await waitForDesign(page);
    await drag(page, await pointIn(tag(page, guest, 'Signature'), 10, 10), await pointIn(pdfPage(page, 1), 100, 200));
    // The points are worked out only after the first drag has ended, so they fit the layout as it
    // is then.
    await drag(page, await pointIn(tag(page, guest, 'Initials'), 10, 10), await pointIn(pdfPage(page, 1), 400, 300));
    expect(await boxesOn(page, 1).count()).toBe(2);
    await press(page, 'Save & close');
    await designView(page).waitFor({ state: 'detached' });
  }

  async turnsOnFyeo(): Promise<void> {
    await sheet(this.page).getByRole('switch', { name: 'For Your Eyes Only' }).check();
  }

  async setsExpiryAfterDeadline(): Promise<void> {
    const { page } = this;
    await sheet(page).getByRole('button', { name: 'Set Expiry' }).click();
    // 30 days lie well beyond the deadline in 14 or 15 days, so the shift between UTC and local
    // time does not matter. The first 16 characters run from the year to the minutes.
    await page.locator('#composeDatetimepicker').fill(new Date(Date.now() + 30 * day).toISOString().slice(0, 16));
    await page.getByRole('dialog').getByRole('button', { name: 'Set Expiry' }).click();
  }

  /** The last of its twenty chunks waits for `finishesUpload`. */
  async addsLargeFile(): Promise<void> {
    // Must come before the file is added, or the last chunk might already be gone. The tile is
    // then only waited for, since the upload cannot complete yet.
    this.releaseLastChunk = await hold(this.page, '**/upload/chunk/*/20');
    await addFiles(this.page, [await largeFileOnDisk()]);
    await tile(this.page, letter.largeFile.name).waitFor();
  }

  async sendsDuringUpload(): Promise<void> {
    const { page } = this;
    await sendButton(page).click();
    await notice(page).getByLabel('FYEO PIN').fill(letter.pin);
    await notice(page).getByLabel('Confirm password').fill(letter.pin);
    await press(page, 'Send message');
    await press(page, 'Yes - Needs to Sign');
    await waitUntilClosed(page);
    // The message has closed while the bar is still there, so sending did not wait for the file.
    await page.getByText('Uploading 1 files').waitFor();
  }

  async finishesUpload(): Promise<void> {
    const bar = this.page.locator('.popup-progress');
    // A bar that has not appeared yet counts as hidden too. It has to be seen first, or the wait
    // for its end could pass at once.
    await bar.waitFor();
    this.releaseLastChunk!();
    await bar.waitFor({ state: 'hidden' });
    // Takes away all routes of this page, not just the one that held the chunk.
    await this.page.unrouteAll();
  }

  async opensSentMessage(): Promise<void> {
    const { page } = this;
    await moduleLink(page, 'Secure Messages').click();
    await openFolder(page, 'Sent');
    await letterLink(page).click();
    await openMessage(page).getByLabel('FYEO PIN').fill(letter.pin);
    await page.keyboard.press('Enter');
    await openMessage(page).getByText(letter.text).waitFor();
    await cell(page, 'Gustav', /^Retrieved/).waitFor();
  }

  async seesInSheet(action: 'Retrieved' | 'Replied'): Promise<void> {
    // The digit after the colon makes this wait for a filled-in value. For 'Replied' the pattern
    // is `/Replied: \d/`, which the bare word does not match.
    await cell(this.page, 'Gustav', new RegExp(`${action}: \\d`)).waitFor();
  }

  async opensDocumentsBesideHomePage(): Promise<void> {
    const { page } = this;
    await moduleLink(page, 'Documents for Approval').click();
    // Counts to 1 although the document has two boxes, while the recipient's preview counts to 2.
    await row(page, letter.pdfName).getByText('0 of 1').waitFor();
    await page.getByRole('heading', { name: 'Greetings, Petra' }).waitFor();
  }

  async seesSignatureInListAndOnHomePage(): Promise<void> {
    const { page } = this;
    // Nothing here navigates or reloads. The page must still show the list and the home page, and
    // the change has to arrive there by itself.
    await row(page, letter.pdfName).getByText('1 of 1').waitFor();
    await page
      .locator('.Glowhall')
      .getByRole('article', { name: letter.pdfName })
      .getByText(/signed/i)
      .waitFor();
  }

  async printsMessageWithSheet(): Promise<void> {
    const { page } = this;
    // Has to be in place before the print button is pressed, so that the dialog does not open and
    // block the page.
    await holdPrintDialog(page);
    await openMessage(page).getByRole('button', { name: 'More' }).click();
    await press(page, 'Print Message + Message Details');
    const printed = original(await paper(page));
    for (const words of [letter.text, letter.largeFile.name, 'signed by: Gustav Gastmann', 'Retrieved', 'Replied'])
      expect(printed).toContain(words);
  }

  async downloadsSignedPdf(): Promise<void> {
    const { page } = this;
    await chooseInMenu(page, letter.pdfName, /^Download$/);
    this.signedPdf = await downloadedBy(page, () => press(page, 'Click here to download'));
    // Signing must have changed the bytes, so a download of the file as it was uploaded fails
    // here.
    expect(sha256(this.signedPdf)).not.toBe(sha256(this.unsignedPdf!));
  }

  async auditsSignedPdf(): Promise<void> {
    const { page } = this;
    await press(page, 'New');
    await press(page, 'Audit document');
    await page
      .locator('.AuditHolder')
      .getByLabel('or click here to select a file')
      .setInputFiles({ name: 'Signed.pdf', mimeType: 'application/pdf', buffer: this.signedPdf! });
    await page.getByRole('heading', { name: 'Document is Authentic' }).waitFor();
  }

  async recallsThread(): Promise<void> {
    const { page } = this;
    await openMessage(page).getByRole('button', { name: 'Recall' }).click();
    await page.getByLabel('Reason').fill(letter.recallReason);
    // `\D` keeps longer numbers out: '2 messages' would match, '20 messages' would not. The recall
    // is confirmed only after this count has appeared.
    await page.getByRole('dialog').getByRole('listitem').getByText(/^2\D/).waitFor();
    await press(page, 'Yes, do a Total Recall');
    await sheet(page).locator('.message-alive-status').getByText('Recalled').waitFor();
  }
}
