import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { deliver, patiently, recordDesktopNotices, waitForChannel } from '../realtime/channel.ts';
import { api, control, guest, newPage, professional, sessionToken, signedInPage, signIn } from '../support/journey.ts';
import { dismiss, openSettings, save, savedChanges } from './steps.ts';

const toggle = (page: Page, name: string) => page.getByRole('switch', { name }).press('Space');
const selectAll = (page: Page) => page.getByRole('checkbox', { name: 'select all' });

it('saves three lists within the allowed events', async () => {
  const allowed = ['MessageSent', 'MessagePrinted', 'AttachmentEsigned', 'AttachmentEsignDeclined'];
  await control('POST /settings', { service: { allowedPushNotificationEvents: allowed } });
  const page = await signedInPage();
  await openSettings(page, 'notifications');
  await toggle(page, 'I receive a new secure message: Email');
  await dismiss(page, 'This feature is mandatory');
  await page.getByRole('button', { name: 'A secure message is recalled' }).hover();
  await page.getByText('Secure message recalled notification').waitFor();

  await selectAll(page).check();
  await toggle(page, 'My secure message is printed: Desktop');
  await page.getByRole('checkbox', { name: 'Select All', exact: true, checked: false }).waitFor();
  await save(page);
  const withoutPrinted = allowed.filter((event) => event !== 'MessagePrinted');
  expect(await savedChanges()).toEqual([
    {
      emailNotificationEvents: withoutPrinted,
      pushNotificationEvents: allowed,
      inAppNotificationEvents: withoutPrinted,
    },
  ]);
  expect(await page.evaluate('App.getPref().inAppNotificationEvents')).toEqual(withoutPrinted);
});

it('shows a desktop notice that was just switched on', async () => {
  await api('PUT /user/settings', { inAppNotificationEvents: [] }, await sessionToken());
  const page = await newPage();
  const notices = await recordDesktopNotices(page);
  await signIn(page);
  await waitForChannel(professional);
  await openSettings(page, 'notifications');
  await toggle(page, 'I receive a new secure message: Desktop');
  await save(page);
  await deliver('Clocks', { from: guest, to: [professional] });
  await expect.poll(notices.texts, patiently).toHaveLength(1);
});

it('leaves a guest three events, one of them only through Select All', async () => {
  const page = await signedInPage(guest);
  await openSettings(page, 'notifications');
  for (const name of ['A secure message is recalled: Mobile', 'signed, completed or declined: Email']) {
    await toggle(page, name);
    await dismiss(page, name.includes('recalled') ? 'User Group Restriction' : 'Document approved notification');
  }
  // a refused tap is not a change, so nothing is asked
  await openSettings(page, 'profile');
  await openSettings(page, 'notifications');
  await selectAll(page).check();
  await save(page);
  expect((await savedChanges())[0]?.pushNotificationEvents).toEqual([
    'MessageSent',
    'AttachmentEsignSent',
    'AttachmentEsigned',
    'AttachmentEsignDeclined',
  ]);
});

it('saves nothing while the portal’s notifications are off', async () => {
  await control('POST /settings', { service: { notificationServices: { enabled: false } } });
  const page = await signedInPage();
  await openSettings(page, 'notifications');
  expect(await page.getByRole('switch', { checked: true }).count()).toBe(1);
  await toggle(page, 'My secure message is printed: Desktop');
  await dismiss(page, 'This notification is disabled.');
  await selectAll(page).press('Space');
  await dismiss(page, 'Notification alerts disabled');
  await save(page, 'Notification alerts disabled');
  expect(await savedChanges()).toEqual([]);
});
