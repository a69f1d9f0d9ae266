import type { Page } from 'playwright-core';
import { field, openCompose } from '../../tests/compose/steps.ts';
import { type Bench, signIn } from './bench.ts';

/** A page with a new message, whose suggestions know `count` contacts. */
export async function composeWithContacts({ newPage, control }: Bench, count: number): Promise<Page> {
  const people = Array.from({ length: count }, (_, index) => ({ emailAddress: `client${index}@example.com` }));
  await control('POST /people', people);
  const page = await newPage();
  await signIn(page);
  await page.waitForURL(/#\w+\//);
  await openCompose(page);
  await field(page, 'To').fill(`client${count - 1}`);
  await page.getByRole('option').first().waitFor();
  await field(page, 'To').fill('');
  return page;
}
