// The requests that the settings pages make.
import { type Measurement, signIn } from './support/bench.ts';

export const measure: Measurement = async ({ newPage }) => {
  const page = await newPage();
  const open = async (id: string) => {
    await page.evaluate((hash) => location.assign(hash), `#s/_/v/${id}`);
    await page.locator(`.sub-module-${id}`).waitFor();
  };
  await signIn(page);
  await open('replies');
  await page.reload({ waitUntil: 'networkidle' });

  let requests = 0;
  page.on('request', (request) => {
    if (['fetch', 'xhr'].includes(request.resourceType())) requests++;
  });
  for (const id of ['profile', 'notifications', 'replies']) await open(id);
  const whileMoving = requests;

  await page.getByLabel('Out of Office message').fill('Back on Monday');
  await page.getByRole('button', { name: 'Save settings' }).click();
  await page.getByText('Settings updated successfully.').waitFor();
  return [
    { name: 'Settings, moving between three pages', unit: 'requests', value: whileMoving, limit: 0 },
    { name: 'Settings, one save', unit: 'requests', value: requests - whileMoving, limit: 1 },
  ];
};
