import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control, guest, professional, signedInPage } from '../support/journey.ts';

const send = (more: object = {}) =>
  control('POST /messages', {
    from: professional,
    to: [guest, 'wanda@acme.example'],
    subject: 'Clocks',
    body: `<p>Tick and tock</p>${'<p>The pendulum swings from one side to the other, and then back.</p>'.repeat(50)}`,
    files: ['a.pdf', 'B<img src=x>.csv', { name: 'Contract.pdf', type: 'ESignature' }],
    expiryDate: '2099-03-05T12:00:00Z',
    acts: { [guest]: ['read', 'download', 'sign'] },
    ...more,
  });

/** Opens a route in a page whose print dialog stays open until the test closes it. */
async function open(route: string): Promise<Page> {
  const page = await signedInPage();
  await page.evaluate(
    (hash) => {
      window.print = () => document.body.setAttribute('data-printing', '');
      location.assign(hash);
    },
    `#${route.replaceAll('-', '')}/`,
  );
  return page;
}

/** Waits for the print dialog, and returns the text on paper. */
async function paper(page: Page): Promise<string> {
  await page.locator('body[data-printing]').waitFor();
  const view = page.locator('.print-view');
  expect(await view.isVisible()).toBe(false);
  await page.emulateMedia({ media: 'print' });
  expect(await page.locator('.main-page').isVisible()).toBe(false);
  const text = [await view.innerText(), ...(await view.locator('.print-body p').allInnerTexts())].join('\n');
  // printing to PDF fires "afterprint", as closing the dialog does
  await page.pdf();
  await view.waitFor({ state: 'detached' });
  await page.emulateMedia({ media: null });
  await page.evaluate(() => document.body.removeAttribute('data-printing'));
  return text;
}

async function trackedPrints(): Promise<number> {
  const requests: Array<{ path: string }> = await control('GET /requests');
  return requests.filter(({ path }) => path.endsWith('/print')).length;
}

it('prints a message alone, as its sheet and as both', async () => {
  const { messageGuid } = await send();
  await control('POST /tracking', { type: 'MessageArchived', actor: guest, messageGuid, times: 110 });
  const page = await open(`m/s/v/${messageGuid}`);
  await page.getByText('Tick and tock').waitFor();
  const print = async (entry: number) => {
    const menu = page.locator('.msg-actionbar .overflow-btn');
    await menu.locator('> button').click();
    await menu.locator('.dropdown :is(.icon-print, .icon-trackleaf)').nth(entry).click();
    return paper(page);
  };

  const message = await print(0);
  expect(message).toMatch(
    /Clocks.*<guest@acme.example>.*B<img src=x>\.csv.*a\.pdf.*signed by: Gustav Gastmann - .*Tick/s,
  );
  expect(message).not.toContain('UTC');
  const sheet = await print(1);
  expect(sheet).toMatch(/Message Expiry:\s+Mar 0\d 2099/);
  expect(sheet).not.toContain('Tick');
  expect(sheet.match(/Archived\s+\w+ \d+, /g)).toHaveLength(110);
  const both = await print(2);
  expect(both).toMatch(/Retrieved.*Tick/s);
  expect(both.match(/Date Printed/g)).toHaveLength(1);
  await expect.poll(trackedPrints).toBe(3);
});

it("prints a file's and a document's sheet from their history, without tracking a print", async () => {
  const { attachmentGuids } = await send();
  const page = await open(`f/a/n/${attachmentGuids[0]}`);
  const print = async (fileName: string) => {
    await page.getByRole('heading', { name: fileName }).waitFor();
    await page.getByRole('button', { name: 'Print Message Details' }).click();
    return paper(page);
  };
  expect(await print('a.pdf')).toMatch(/File Expiry:.*a\.pdf\s+Tracking#.*Gustav Gastmann.*Downloaded/s);
  await page.evaluate((hash) => location.assign(hash), `#d/a/n/${attachmentGuids[2].replaceAll('-', '')}/`);
  expect(await print('Contract.pdf')).toMatch(/Signature Deadline:.*signed by: Gustav Gastmann - .*Signed/s);
  expect(await trackedPrints()).toBe(0);
});

it('says on paper that the searches failed, and goes on without the QR code', async () => {
  const { messageGuid } = await send();
  await control('POST /rules', [
    { path: '/svc/acme/api/v1/tracking/message/*', status: 500, times: 9 },
    { path: '/svc/acme/api/v1/tracking/attachment/*', status: 500, times: 9 },
    { path: `/svc/acme/api/v1/messages/${messageGuid.replaceAll('-', '')}/qrcode`, status: 500 },
  ]);
  const text = await paper(await open(`m/s/v/${messageGuid}/pwtl`));
  expect(text.match(/An error occurred/g)).toHaveLength(2);
  expect(text).not.toContain('signed by');
});

it('prints a note instead of tracking that is not shared', async () => {
  const { messageGuid } = await send({ shareTracking: false });
  const text = await paper(await open(`m/s/v/${messageGuid}/ptl`));
  expect(text).toContain('Share Tracking is disabled');
  expect(text).not.toContain('UTC');
});

it('refuses the print address of an FYEO message', async () => {
  await control('POST /settings', { service: { allowPrintMessageOnFYEO: { enabled: false } } });
  const { messageGuid } = await send({ fyeoType: 'UniquePassword', password: '2468' });
  const page = await open(`m/s/v/${messageGuid}/p`);
  await page.locator('#message-password').fill('2468');
  await page.keyboard.press('Enter');
  await page.locator('dialog[open]').getByText('FYEO').first().waitFor();
  expect(await trackedPrints()).toBe(0);
});

it.each([
  ['pages of a PDF', false, [600, 850, 850, 600, 600, 850]],
  ['image', true, [900, 2400]],
])('puts the %s on one sheet of paper each', async (_, isImage, sizes) => {
  const { attachmentGuids } = await send();
  const page = await open('f/a');
  await page.evaluate(
    async ({ sizes, ...request }) => {
      const pages: Blob[] = [];
      for (let index = 0; index < sizes.length; index += 2) {
        const canvas = new OffscreenCanvas(sizes[index]!, sizes[index + 1]!);
        canvas.getContext('2d')!.strokeRect(5, 5, canvas.width - 10, canvas.height - 10);
        pages.push(await canvas.convertToBlob());
      }
      Reflect.get(window, 'App').vent.pub('call:print', 'print:file', { ...request, pages });
    },
    { guid: attachmentGuids[0], type: 'Normal', isImage, sizes },
  );
  await page.locator('body[data-printing]').waitFor();
  const pdf = await page.pdf({ preferCSSPageSize: true });
  expect(pdf.toString('latin1').match(/\/Type \/Page\b/g)).toHaveLength(sizes.length / 2);
  await page.locator('.print-view').waitFor({ state: 'detached' });
  await expect.poll(trackedPrints).toBe(1);
});
