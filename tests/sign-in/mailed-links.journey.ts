import { expect, it } from 'vitest';
import {
  api,
  axeViolations,
  everySize,
  mailedLink,
  newPage,
  password,
  professional,
  sessionToken,
  waitForMainPage,
  waitForSignInForm,
} from '../support/journey.ts';

it.each(everySize)('resets a forgotten password, on a %s', async (_, size) => {
  const emailAddress = 'tamsin@lighthouse.example';
  const page = await newPage(size);
  await page.goto('/acme/');
  const address = page.getByRole('textbox', { name: 'Email address' });
  await address.fill(emailAddress);
  await page.keyboard.press('Enter');
  await page.getByText('Forgot your password?').click();
  await page.getByRole('button', { name: 'Email me instructions' }).click();
  await page.getByText('Instructions on how to reset').waitFor();

  await page.goto(await mailedLink(emailAddress));
  await page.getByLabel('New password').fill('Harbour-7');
  await page.getByLabel('Confirm password').fill('Harbour-7');
  await page.keyboard.press('Enter');
  await page.getByText('Password reset successful').waitFor();
  await page.keyboard.press('Escape');
  await address.fill(emailAddress);
  await page.keyboard.press('Enter');
  await page.getByLabel('Password', { exact: true }).fill('Harbour-7');
  await page.keyboard.press('Enter');
  await waitForMainPage(page);
});

it('signs in after a registration is confirmed, and stays signed in after a reload', async () => {
  const emailAddress = 'pending@harbour.example';
  await api('POST /public/users/registration/resendconfirmation', { emailAddress });
  const page = await newPage();
  await page.goto(await mailedLink(emailAddress));
  await page.getByRole('button', { name: 'Complete registration' }).click();
  await page.getByText('Activation successful').waitFor();
  await page.keyboard.press('Escape');
  await waitForMainPage(page);
  await page.reload();
  await waitForMainPage(page);
});

it('adds an alias to an account once the alias’s own password is given', async () => {
  const emailAlias = 'bruno@birnbaum.example';
  await api('POST /user/aliases', { emailAlias }, await sessionToken());
  const page = await newPage();
  await page.goto(await mailedLink(emailAlias));
  await page.getByLabel('Your Alias account Password').fill(password);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Log in to Master account' }).click();
  await waitForSignInForm(page);
  expect(page.url()).not.toContain('ic=');
});

it.each(everySize)(
  'adds an alias without an account only once its owner has read who gets the messages, on a %s',
  async (_, size) => {
    const emailAlias = 'blood.results@lighthouse.example';
    const session = await sessionToken();
    await api('POST /user/aliases', { emailAlias }, session);
    const status = async () => {
      const { results } = await api('GET /user/aliases', undefined, session);
      return results.find(({ emailAddress }: { emailAddress: string }) => emailAddress === emailAlias).status;
    };
    const page = await newPage(size);
    await page.goto(await mailedLink(emailAlias));
    const confirm = page.getByRole('button', { name: 'Confirm alias account' });
    await confirm.waitFor();
    await page.getByText(`${professional} will receive all messages for ${emailAlias}`).waitFor();
    expect([await status(), await axeViolations(page)]).toEqual(['Pending', []]);
    await confirm.click();
    await page.getByText('Alias account confirmed').waitFor();
    expect(await status()).toBe('Confirmed');
  },
);

it('signs an administrator in to the console, and keeps the session after a reload', async () => {
  const page = await newPage();
  await page.goto('/acme/#admin');
  await page.getByLabel('Username').fill('admin@acme.example');
  await page.keyboard.press('Enter');
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
  await waitForMainPage(page);
  await page.reload();
  await waitForMainPage(page);
  expect(await page.evaluate(() => document.body.className)).toContain('is-acx');
});
