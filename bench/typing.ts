// Main-thread time of a key press in compose: in a long body, and in To with many contacts.
import type { Page } from 'playwright-core';
import { body } from '../tests/compose/steps.ts';
import { type Measurement, mainThreadTime, medians } from './support/bench.ts';
import { composeWithContacts } from './support/composeWithContacts.ts';

const sentence = 'The results of the last visit are in. ';
/**
 * A sentence has 38 characters, so a paragraph has 13 * 38 + 7 for its tags = 501, and 400 of them
 * make 200,400.
 */
const longBody = `<p>${sentence.repeat(13)}</p>`.repeat(400);

async function timeForKey(page: Page, keys: string[]): Promise<number> {
  // The measurements alternate between two pages, and a browser may hold back animation frames in
  // a page that is not in front.
  await page.bringToFront();
  const time = await mainThreadTime(page, async () => {
    for (const key of keys) {
      await page.keyboard.press(key);
      // Waiting for a frame after each key keeps several keys from being handled together in one.
      await page.evaluate('new Promise(requestAnimationFrame)');
    }
  });
  return time / keys.length;
}

export const measure: Measurement = async (bench) => {
  const few = await composeWithContacts(bench, 20);
  const many = await composeWithContacts(bench, 5000);
  // the last letter matches nobody, so the whole list is searched
  const search = [...'cliz', ...Array<string>(4).fill('Backspace')];
  // Four letters and four backspaces leave the text as it was, so each repetition starts from the
  // same state.
  const to = await medians(
    async () => ({ few: await timeForKey(few, search), many: await timeForKey(many, search) }),
    5,
  );

  // The click focuses the editor, which the paste below relies on: it goes to
  // `document.activeElement`.
  await body(few).click();
  await few.evaluate(`{
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', ${JSON.stringify(longBody)});
    document.activeElement.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }`);
  // `nth` counts from 0, so this waits for the last of the 400 paragraphs.
  await body(few).locator('p').nth(399).waitFor();
  const bare = await bench.newPage();
  // The baseline is the same HTML in a plain editable element, without any script of the app.
  await bare.setContent(`<div contenteditable>${longBody}</div>`);
  await bare.locator('p').last().click();
  const words = [...'See you soon. '];
  const text = await medians(
    async () => ({ editor: await timeForKey(few, words), bare: await timeForKey(bare, words) }),
    5,
  );

  return [
    {
      name: 'Compose, a key in a body of 200 kB',
      unit: 'ms',
      value: text.editor,
      baseline: text.bare,
      ratioLimit: 1.3,
      knownMiss: 'the scripts take 2 ms of it, the rest is the browser, which draws a larger page',
    },
    { name: 'Compose, a key in To with 5,000 contacts', unit: 'ms', value: to.many, baseline: to.few, ratioLimit: 1.5 },
  ];
};
