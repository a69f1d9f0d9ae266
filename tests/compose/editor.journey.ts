import { expect, it } from 'vitest';
import { axeViolations, control, everySize, guest, professional, row, signedInPage } from '../support/journey.ts';
import { addRecipient, body, openCompose, sendButton, subject, typeInBody, waitUntilClosed } from './steps.ts';

it.each(everySize)('suggests, formats, undoes and redoes under the content policy on a %s', async (_, size) => {
  const page = await signedInPage(professional, size);
  await page.evaluate(() => (location.hash = 'm/am/c'));
  await page.locator('#composeTo').pressSequentially('wanda\nbi');
  await page.keyboard.press('ArrowDown');
  await page.getByRole('option', { name: 'Mabel Marzipan' }).waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.press('Enter');
  expect(await page.locator('.acBubbleText').allTextContents()).toEqual(['Wanda Weitblick', 'Mabel Marzipan']);

  const body = page.getByRole('textbox', { name: 'Message' });
  await body.pressSequentially('Nineteen clocks');
  await page.keyboard.press('Shift+Home');
  await page.getByRole('button', { name: 'Strikethrough' }).click();
  await page.keyboard.press('Control+z');
  expect(await body.locator('del').count()).toBe(0);
  await page.keyboard.press('Control+y');
  expect(await body.locator('del').textContent()).toBe('Nineteen clocks');

  await page.getByRole('button', { name: 'Link', exact: true }).click();
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.type('acme.example\n');
  expect(await body.locator('a').getAttribute('href')).toBe('https://acme.example');
});

it('sends a picture that was pasted into the text', async () => {
  const page = await signedInPage(professional, { permissions: ['clipboard-read', 'clipboard-write'] });
  await openCompose(page);
  await addRecipient(page, guest);
  await subject(page).fill('The tower');
  await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(30, 20);
    canvas.getContext('2d');
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': canvas.convertToBlob() })]);
  });
  await body(page).click();
  await page.keyboard.press('Control+v');
  await body(page).locator('img').waitFor();
  await sendButton(page).click();
  await waitUntilClosed(page);

  const reader = await signedInPage(guest);
  await row(reader, 'The tower').click();
  const picture = reader.locator('#contentRegion img[src^="data:"]');
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(30);
});

it('takes a whole letter with its quote into a new message by "select all" and copying, and nothing around it', async () => {
  const quote = '<hr class="vp-extra"/><div class="vp-quote"><p>Tick</p><ol><li>Tock</li></ol></div>';
  const text = `<p>Dear Petra,</p><p>Nineteen clocks</p>${quote}`;
  await control('POST /messages', { from: guest, to: [professional], subject: 'The tower', body: text });
  const page = await signedInPage();
  await row(page, 'The tower').click();
  await page.getByText('Nineteen clocks', { exact: true }).click();
  for (const key of ['a', 'c']) await page.keyboard.press(`ControlOrMeta+${key}`);
  await openCompose(page);
  await body(page).click();
  await page.keyboard.press('ControlOrMeta+v');
  await expect.poll(() => body(page).innerText()).toMatch(/^Dear Petra,\s+Nineteen clocks\s+Tick\s+Tock\s*$/);
  expect(await body(page).locator('article, section').count()).toBe(0);
});

it('takes no more than the last line of a letter by a triple click and copying', async () => {
  await control('POST /messages', {
    from: guest,
    to: [professional],
    subject: 'The tower',
    body: '<p>Dear Petra,</p><p>Gustav</p>',
  });
  const page = await signedInPage();
  await row(page, 'The tower').click();
  await page.locator('.msg-body').getByText('Gustav').click({ clickCount: 3 });
  await page.keyboard.press('ControlOrMeta+c');
  await openCompose(page);
  await body(page).click();
  await page.keyboard.press('ControlOrMeta+v');
  await expect.poll(() => body(page).innerText()).toMatch(/^Gustav\s*$/);
  expect(await body(page).locator('article, section, header').count()).toBe(0);
});

it('moves a word that is dragged to another place in the text', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await typeInBody(page, 'Nineteen old clocks');
  const place = (word: string) =>
    body(page).evaluate((root, sought) => {
      const text = document.createTreeWalker(root, NodeFilter.SHOW_TEXT).nextNode() as Text;
      const range = document.createRange();
      range.setStart(text, text.data.indexOf(sought));
      range.setEnd(text, range.startOffset + sought.length);
      const { left, top, width, height } = range.getBoundingClientRect();
      return { left: left + 1, x: left + width / 2, y: top + height / 2 };
    }, word);
  const [word, goal] = [await place('old'), await place('Nineteen')];
  await page.mouse.dblclick(word.x, word.y);
  await page.mouse.move(word.x, word.y);
  await page.mouse.down();
  await page.mouse.move(goal.left + 20, goal.y, { steps: 5 });
  await page.mouse.move(goal.left, goal.y, { steps: 5 });
  await page.mouse.up();
  await expect.poll(() => body(page).innerText()).toMatch(/^old\s?Nineteen\s+clocks/);
});
