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
  sizes,
  submitSignIn,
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

it('leads from links that are no longer good into the stored session, or to the sign-in form with the reason', async () => {
  const emailAddress = 'nele@harbour.example';
  await api('POST /public/users/invite', { emailAddress });
  const invitation = await mailedLink(emailAddress);
  const quickRegistrationKey = new URL(invitation).searchParams.get('ik');
  const person = { emailAddress, firstName: 'Nele', lastName: 'Neu', password, termsAccepted: true };
  await api('POST /public/users/registration', { ...person, quickRegistrationKey });
  await api('POST /public/users/registration/resendconfirmation', { emailAddress: 'pending@harbour.example' });
  const activation = await mailedLink('pending@harbour.example');
  const registrationConfirmationToken = new URL(activation).searchParams.get('rc');
  await api('PUT /public/users/registration', { registrationConfirmationToken });

  const page = await newPage(sizes.phone);
  const reason = page.getByRole('alertdialog').getByText('This link was already used');
  const follow = async (link: string) => {
    await page.goto(link);
    if (link === activation) await page.getByRole('button', { name: 'Complete registration' }).click();
  };
  for (const link of [invitation, activation]) {
    await follow(link);
    await reason.waitFor();
    await page.keyboard.press('Escape');
    await waitForSignInForm(page);
  }
  await submitSignIn(page, emailAddress);
  await page.waitForFunction(() => localStorage.getItem('secret:acme/authKey'));
  for (const link of [invitation, activation]) {
    await follow(link);
    await waitForMainPage(page);
    expect(await reason.count()).toBe(0);
  }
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
