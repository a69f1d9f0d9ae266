import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { ServiceUser } from '#service/user/ServiceUser';
import { NotificationMatrix } from '../notifications/NotificationMatrix';
import { ProfileForm } from './ProfileForm';

const { settings } = ServiceUser.Data;
let root: HTMLElement;
const save = vi.spyOn(ServiceUser, 'updateUserSettings');

beforeEach(() => {
  root = document.body.appendChild(document.createElement('div'));
  const portalPermissionsManager = { isNotificationsEnabled: true };
  Object.assign(App, { platformInfo: {}, portalPermissionsManager });
  Service.setData('settings', { localization: { enabled: true } });
});

afterEach(() => {
  root.remove();
  save.mockClear();
  ServiceUser.Data.settings = settings;
  App.setPref({ ssouser: undefined });
});

it('lets a single sign-on user without a last name change the language', async () => {
  ServiceUser.Data.settings = { firstName: 'Ines', language: 'en' };
  App.setPref({ ssouser: true });
  const form = new ProfileForm(root);
  form.mount();
  const language = root.querySelector('select')!;
  language.value = 'de';
  language.dispatchEvent(new Event('change'));
  void form.onAccountSettingSave();
  await vi.waitFor(() => expect(save.mock.lastCall?.[0]).toEqual({ language: 'de' }));
  form.destroy();
});

it('keeps the chosen notifications where the portal has no list of allowed ones', async () => {
  ServiceUser.Data.settings = { pushNotificationEvents: ['MessagePrinted', 'AttachmentEsigned'] };
  const matrix = new NotificationMatrix(root);
  matrix.mount();
  void matrix.onAccountSettingSave();
  await vi.waitFor(() =>
    expect(save.mock.lastCall?.[0]).toEqual({
      emailNotificationEvents: ['MessageSent'],
      pushNotificationEvents: ['MessagePrinted', 'AttachmentEsigned', 'AttachmentEsignDeclined'],
      inAppNotificationEvents: [],
    }),
  );
  matrix.destroy();
});
