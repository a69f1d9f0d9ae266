// What a theme costs: code on the sign-in page, and time in a long list. The baseline has no theme.
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';
import { builtInThemes } from '../src/features/appearance/themes.ts';
import { type Bench, type Measurement, mainThreadTime, median, transfer } from './support/bench.ts';

const theme = builtInThemes().CustomerTheme_Pro;
const recordSize = gzipSync(JSON.stringify(theme)).length / 1000;

/** The controller is all that an unthemed page loads. Compressed alone, it is larger than inside the page's script. */
async function controllerSize(): Promise<number> {
  const rollupOptions = {
    input: 'src/features/appearance/ThemeController.ts',
    external: [/^#/, /buildTheme$/, /themes$/],
    preserveEntrySignatures: 'strict' as const,
  };
  // A server build leaves out the helper for `import()`, which the page has anyway.
  const options = { write: false, ssr: true, minify: true, rollupOptions };
  const result = await build({ configFile: false, logLevel: 'error', build: options });
  return gzipSync((result as Rolldown.RolldownOutput).output[0].code).length / 1000;
}

async function signInTransfer({ newPage }: Bench, selector: string): Promise<number> {
  const page = await newPage();
  const { kB } = await transfer(page, async () => {
    await page.goto('/acme/');
    await page.locator(selector).waitFor();
    await page.waitForLoadState('networkidle');
  });
  await page.context().close();
  return kB;
}

/** The two lists take turns, so that a change in the machine's load affects both. */
async function nextPageTimes({ newPage, buildPage }: Bench, styleText: string): Promise<number[]> {
  const address = await buildPage('list');
  const lists = [];
  for (const content of [styleText, '']) {
    const page = await newPage();
    await page.goto(address);
    if (content) await page.addStyleTag({ content });
    await page.evaluate(() => window.openList('engine'));
    lists.push({ page, times: [] as number[] });
  }
  for (let round = 0; round < 15; round++)
    for (const { page, times } of lists) {
      await page.evaluate((round) => window.useList('requestPage', round), round);
      times.push(await mainThreadTime(page, () => page.evaluate((round) => window.useList('addPage', round), round)));
    }
  return lists.map(({ times }) => median(times));
}

export const measure: Measurement = async (bench) => {
  const plain = await signInTransfer(bench, '#penLogin_user');
  await bench.control('POST /settings', { public: { theme } });
  const themed = await signInTransfer(bench, '.themed #penLogin_user');

  const page = await bench.newPage();
  await page.goto('/acme/');
  const styleText = await page.locator('#custom-theme-css').textContent();
  await page.context().close();
  const [value = Number.NaN, baseline] = await nextPageTimes(bench, styleText!);
  return [
    { name: 'Sign-in form, theme code without a theme', unit: 'kB', value: await controllerSize(), limit: 1.5 },
    {
      name: 'Sign-in form, more with a theme',
      unit: 'kB',
      value: themed - plain,
      limit: 7,
      knownMiss:
        'the rules for all screens take 6.3 kB, the colours that the editor needs too 1.4 kB, the record 0.9 kB',
    },
    {
      name: 'Sign-in form, the same without the record',
      unit: 'kB',
      value: themed - plain - recordSize,
      limit: 7,
      knownMiss: 'the colours that the editor needs too are a file of their own',
    },
    { name: '5,000 rows, next page with a theme', unit: 'ms', value, baseline, ratioLimit: 1.2 },
  ];
};
