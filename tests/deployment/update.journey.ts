import { cpSync, renameSync, rmSync } from 'node:fs';
import { inject, it, onTestFinished } from 'vitest';
import { notice, press } from '../compose/steps.ts';
import {
  moduleLink,
  newPage,
  origin,
  professional,
  row,
  signIn,
  takeConsoleErrors,
  waitForSignInForm,
} from '../support/journey.ts';
import { serveSite } from './staticSite.ts';

it('offers the reload on pages whose files an update has removed, and does not reload unasked', async () => {
  const outDir = `${inject('outDir')}-updated`;
  cpSync(inject('outDir'), outDir, { recursive: true });
  onTestFinished(() => rmSync(outDir, { recursive: true }));
  const site = await serveSite(outDir, { SSO_URL: origin() });
  onTestFinished(site.stop);

  const [page, visitor] = [await newPage({ baseURL: site.origin }), await newPage({ baseURL: site.origin })];
  await signIn(page);
  await row(page).first().waitFor();
  await visitor.goto('/acme/');
  await waitForSignInForm(visitor);
  renameSync(`${outDir}/assets`, `${outDir}/removed`);

  const offer = notice(page).getByText('There is a new version');
  await moduleLink(page, 'People').click();
  await offer.waitFor();
  await press(page, 'Later');
  await offer.waitFor({ state: 'detached' });
  await press(page, 'Try again');
  await offer.waitFor();

  await visitor.getByRole('textbox', { name: 'Email address' }).fill(professional);
  await visitor.keyboard.press('Enter');
  await notice(visitor).getByText('There is a new version').waitFor();

  renameSync(`${outDir}/removed`, `${outDir}/assets`);
  await press(page, 'Reload');
  await row(page, 'Wanda').waitFor();
  for (const one of [page, visitor]) takeConsoleErrors(one);
});
