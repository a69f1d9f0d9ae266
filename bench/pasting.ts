// Main-thread time of pasting many addresses into To, which should grow with their number and no faster.
import { field, openCompose, recipients } from '../tests/compose/steps.ts';
import { type Bench, type Measurement, mainThreadTime, medians, signIn } from './support/bench.ts';

async function pasteTime({ newPage }: Bench, count: number): Promise<number> {
  const page = await newPage();
  await signIn(page);
  await page.waitForURL(/#\w+\//);
  await openCompose(page);
  await field(page, 'To').focus();
  const addresses = Array.from({ length: count }, (_, index) => `person${index}@example.com`).join('; ');
  const time = await mainThreadTime(page, async () => {
    // The whole text arrives with a single input event, as with a real paste, and not key by key.
    // `JSON.stringify` turns the addresses into a quoted literal for the script.
    await page.evaluate(`{
      document.activeElement.value = ${JSON.stringify(addresses)};
      document.activeElement.dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste', bubbles: true }));
    }`);
    // `nth` counts from 0, so for 500 addresses this waits for bubble 499, the last one.
    await page
      .locator('.acBubble')
      .nth(count - 1)
      .waitFor();
  });
  // A paste that lost or doubled addresses yields no time at all.
  if ((await recipients(page)).length !== count) return Number.NaN;
  await page.close();
  return time;
}

export const measure: Measurement = async (bench) => {
  const { few, many } = await medians(
    async () => ({ few: await pasteTime(bench, 50), many: await pasteTime(bench, 500) }),
    3,
  );
  // Ten times the addresses may take ten times as long. Quadratic growth would come to a ratio
  // near 100.
  return [{ name: '500 addresses pasted into To against 50', unit: 'ms', value: many, baseline: few, ratioLimit: 10 }];
};
