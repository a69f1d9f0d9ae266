// Opening a document from the e-signature list, and drawing a long signature.
import type { Locator, Page } from 'playwright-core';
import { type Measurement, mainThreadTime, medians, row, signIn, transfer } from './support/bench.ts';

async function openingRequests(page: Page): Promise<string[]> {
  // A change of the hash keeps the loaded page and its sign-in, where a full navigation would load
  // everything again.
  await page.evaluate("location.hash = 'd/a/'");
  const link = row(page, 'Receipt for a key').getByRole('link');
  // The list has to be there before counting starts, or its own requests would be taken for those
  // of the document.
  await link.waitFor();
  const { urls } = await transfer(page, async () => {
    await link.click();
    await page.locator('#esignaturePreviewContainer canvas').first().waitFor();
    // nothing signals that no further request will follow
    await page.waitForTimeout(2000);
  });
  return urls;
}

/** Sends these samples of one long stroke to the canvas, and waits until they are painted. */
const draw = (canvas: Locator, first: number, count: number) =>
  canvas.evaluate(
    async (element, { first, count }) => {
      const { left, top } = element.getBoundingClientRect();
      // The index runs on across calls, and only sample 0 presses the pointer down. Calls that
      // start at 100 or 1900 therefore lengthen the same stroke.
      for (let i = first; i < first + count; i++) {
        // The sines keep the stroke between 25 and 425 pixels from the left edge and between 15
        // and 135 from the top.
        const at = { clientX: left + 225 + 200 * Math.sin(i / 40), clientY: top + 75 + 60 * Math.sin(i / 7) };
        element.dispatchEvent(new PointerEvent(i === 0 ? 'pointerdown' : 'pointermove', at));
      }
      // The first callback still runs before its frame is painted, so a second one is needed to
      // know that the painting took place.
      await new Promise((painted) => requestAnimationFrame(() => requestAnimationFrame(painted)));
    },
    { first, count },
  );

async function drawingTimes(page: Page) {
  await page.evaluate("location.hash = 's/a/v/esignature'");
  await page.getByRole('button', { name: 'Draw my own signature' }).click();
  const canvas = page.locator('.signature canvas');
  return medians(async () => {
    await page.locator('.signature .draw').click();
    // Ends the stroke of the previous round, because draw itself sends no pointerup.
    await canvas.dispatchEvent('pointerup');
    // lets the button's transition end, which would count for the first samples
    await page.waitForTimeout(500);
    const first = await mainThreadTime(page, () => draw(canvas, 0, 100));
    // Untimed: it only lengthens the stroke to 1,900 samples. The two timed calls draw 100 samples
    // each, so a difference between them comes from the length already drawn.
    await draw(canvas, 100, 1800);
    return { first, last: await mainThreadTime(page, () => draw(canvas, 1900, 100)) };
  });
}

export const measure: Measurement = async ({ newPage }) => {
  const page = await newPage();
  await signIn(page);
  const urls = await openingRequests(page);
  const count = (address: RegExp) => urls.filter((url) => address.test(url)).length;
  const { first, last } = await drawingTimes(page);
  // The pattern for content takes a download path, or an identifier followed directly by a query.
  // An identifier followed by /details does not match it, so one request is not counted in both
  // rows.
  return [
    {
      name: 'Opening a document: details requests',
      value: count(/\/details\b/),
      limit: 1,
      knownMiss: 'a first preview changes the totals, which the sheet then reads once more',
    },
    { name: 'Opening a document: token requests', value: count(/\/downloadtoken\b/), limit: 1 },
    {
      name: 'Opening a document: content requests',
      value: count(/\/attachments\/(download\/|[\w-]{32,36}\?)/),
      limit: 1,
    },
    { name: 'Signature samples 1,901 to 2,000', unit: 'ms', value: last, baseline: first, ratioLimit: 1.5 },
  ];
};
