// A first visit to the sign-in form. The baseline is an empty page.
import { type Bench, elapsedTime, type Measurement, medians, transfer } from './support/bench.ts';

async function firstVisit({ newPage }: Bench, address: string, selector: string) {
  const page = await newPage();
  let time = 0;
  const { kB } = await transfer(page, async () => {
    time = await elapsedTime(async () => {
      await page.goto(address);
      await page.locator(selector).waitFor();
    });
    await page.waitForLoadState('networkidle');
  });
  await page.context().close();
  return { kB, time };
}

export const measure: Measurement = async (bench) => {
  const emptyPage = await bench.buildPage('empty');
  const empty = await medians(() => firstVisit(bench, emptyPage, 'main'));
  const form = await medians(() => firstVisit(bench, '/acme/', '#penLogin_user'));
  return [
    { name: 'Sign-in form, transfer', unit: 'kB', value: form.kB, baseline: empty.kB, limit: 120 },
    { name: 'Sign-in form, time until visible', unit: 'ms', value: form.time, baseline: empty.time },
  ];
};
