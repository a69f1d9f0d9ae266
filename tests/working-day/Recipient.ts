/*
 * Plays Gustav, who unlocks the letter, downloads its large file, signs its document, replies, and
 * later finds the text closed. The methods are steps whose order must fit the sender's: unlocking
 * expects the large file to be still on its way, while downloading waits until it has arrived.
 * Clicks go through `activate`, and the expected texts come from the shared `letter`.
 */
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { body, notice, sendButton, waitUntilClosed } from '../compose/steps.ts';
import { boxesOn } from '../esignature/boxSteps.ts';
import { waitForDocument, waitForOffer } from '../preview/signingSteps.ts';
import { fileTile, preview } from '../preview/steps.ts';
import { sizes } from '../support/journey.ts';
import { sha256 } from '../upload/steps.ts';
import { downloadedBy, letter, letterLink, openMessage } from './letter.ts';

/** What Gustav does: with the mouse, or on a phone by touch. */
export class Recipient {
  constructor(private readonly page: Page) {}

  async seesNewRow(): Promise<void> {
    await letterLink(this.page).waitFor();
  }

  async unlocksMessage(): Promise<void> {
    const { page } = this;
    await this.unlock();
    // `allInnerTexts` does not wait. This works because `unlock` has already waited for the text
    // to appear.
    expect(await openMessage(page).locator('b, strong').allInnerTexts()).toContain(letter.text);
    await openMessage(page).getByText(letter.signature).waitFor();
    await fileTile(page, letter.largeFile.name).getByText(/\d%/).waitFor();
  }

  async downloadsLargeFile(): Promise<void> {
    const tile = fileTile(this.page, letter.largeFile.name);
    await tile.getByText(/\d%/).waitFor({ state: 'hidden' });
    await this.activate(tile.getByRole('button', { name: /^Actions/ }));
    await this.press('Download');
    const bytes = await downloadedBy(this.page, () => this.press('Click here to download'));
    expect(sha256(bytes)).toBe(sha256(letter.largeFile.buffer));
  }

  async signsInBoxes(): Promise<void> {
    const { page } = this;
    await this.activate(fileTile(page, letter.pdfName).locator('.name'));
    await waitForDocument(page);
    // The two boxes are those the sender has placed. `all()` below takes what is there at that
    // moment, so the document must have loaded by now.
    await preview(page).getByText('0 of 2').waitFor();
    for (const box of await boxesOn(page, 1).getByRole('checkbox').all()) await this.activate(box);
    expect(await preview(page).locator('.sign-panel b').innerText()).toBe('"Gustav Gastmann"');
    await this.press('Complete signing');
    await preview(page).locator('#requireSign').fill('Gustav Gastmann');
    await this.activate(preview(page).locator('#esignButton'));
    await this.press('Yes, sign with this signature');
    await notice(page).getByPlaceholder('FYEO PIN').fill(letter.pin);
    await this.press('Confirm');
    await waitForOffer(page);
    await this.activate(notice(page).getByRole('button', { name: 'Close', exact: true }));
    await preview(page).waitFor({ state: 'detached' });
  }

  async replies(): Promise<void> {
    const { page } = this;
    await this.press('Reply');
    await this.activate(body(page).locator('p').first());
    await page.keyboard.type(letter.reply);
    await this.activate(sendButton(page));
    await waitUntilClosed(page);
  }

  async opensMessageAgain(): Promise<void> {
    await this.unlock();
  }

  async seesTextClosed(): Promise<void> {
    // The reason shows that the closed message has loaded. Without this wait, the count of 0 could
    // come from a page that is still empty.
    await openMessage(this.page).getByText(letter.recallReason).waitFor();
    expect(await this.page.getByText(letter.text).count()).toBe(0);
  }

  private async unlock(): Promise<void> {
    const { page } = this;
    await this.activate(letterLink(page));
    await openMessage(page).getByLabel('FYEO PIN').fill(letter.pin);
    await this.press('View message');
    await openMessage(page).getByText(letter.text).waitFor();
  }

  private press(name: string): Promise<void> {
    return this.activate(this.page.getByRole('button', { name, exact: true }));
  }

  /**
   * Tells a phone by the width of its viewport alone. Without a fixed viewport, `viewportSize()`
   * is null and the control is clicked. `tap` works only in a browser context with touch.
   */
  private activate(control: Locator): Promise<void> {
    const isPhone = this.page.viewportSize()?.width === sizes.phone.viewport.width;
    return isPhone ? control.tap() : control.click();
  }
}
