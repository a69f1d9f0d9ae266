/*
 * Mounts the account forms in a real document and checks what they send to
 * `ServiceUser.updateUserSettings`. Covered are partial changes, failed saves, typed text kept
 * beyond the end of a session, the reset of a forbidden reply and the merging of notifications.
 * The tests share one root element, one spy and the global settings, which the hooks around each
 * test set up and put back.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { lastSaves } from '#service/session/keptWork';
import { labelOf, pageOwner } from '#service/session/pageOwner';
import { failure } from '#service/transport/answer';
import { ServiceUser } from '#service/user/ServiceUser';
import { NotificationMatrix } from '../notifications/NotificationMatrix';
import { ProfileForm } from './ProfileForm';
import { RepliesForm } from './RepliesForm';
import { ToolsForm } from './ToolsForm';

const { settings } = ServiceUser.Data;
let root: HTMLElement;
/**
 * Only watches: the real method runs, except where a test gives a one-time implementation.
 */
const save = vi.spyOn(ServiceUser, 'updateUserSettings');

beforeEach(() => {
  root = document.body.appendChild(document.createElement('div'));
  const portalPermissionsManager = { isNotificationsEnabled: true, isLocalizationEnabled: true };
  Object.assign(App, { platformInfo: {}, portalPermissionsManager });
  // Settings without a timestamp count as current, so forms may send a reset unless a test stores
  // an old timestamp.
  Service.setData('settings', {});
});

afterEach(() => {
  root.remove();
  // Forgets the recorded calls but keeps the spy, so `lastCall` cannot come from an earlier test.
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
  // The missing last name does not stop the save, and only the changed field is sent.
  await vi.waitFor(() => expect(save.mock.lastCall?.[0]).toEqual({ language: 'de' }));
  form.destroy();
});

it.each([
  ['a name', ProfileForm, { firstName: 'Petra', lastName: 'Probe' }, 'firstName', 'Pia', { firstName: 'Petra' }],
  ['a switch', ToolsForm, {}, 'autoRetrieveMessage', true, { autoRetrieveMessage: false }],
] as const)(
  'puts back %s whose save may have been stored although it failed',
  async (_, Form, user, name, value, old) => {
    ServiceUser.Data.settings = user;
    const form = new Form(root);
    form.mount();
    const field = root.querySelector<HTMLInputElement>(`[name=${name}]`)!;
    const set = (to: string | boolean) => {
      if (typeof to === 'string') field.value = to;
      else field.checked = to;
      field.dispatchEvent(new Event(typeof to === 'string' ? 'input' : 'change'));
    };
    // Answers the first save with a failure, after which the form cannot know whether the value
    // was stored.
    save.mockImplementationOnce((_, done) => void done?.(failure('0', 'Offline'), {}));
    set(value);
    expect(await form.onAccountSettingSave()).toBe(false);

    // The field now equals `saved` again, so a plain comparison would find nothing to send.
    set(Object.values(old)[0]!);
    // settings that arrive meanwhile must not replace what was put back
    vent.pub('usersettings');
    // True only because the failed save left the field in `unsure`, which must also survive the
    // refill.
    expect(form.hasChanges).toBe(true);
    save.mockImplementationOnce((_, done) => void done?.({}, {}));
    expect(await form.onAccountSettingSave()).toBe(true);
    // The old value is really sent, and the accepted save ends the doubt.
    expect([save.mock.lastCall?.[0], form.hasChanges]).toEqual([old, false]);
    form.destroy();
  },
);

it('shows again what was typed when the session ended, but not over what another device has saved since', async () => {
  pageOwner.emailAddress = 'petra@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  const fields = () => [...root.querySelectorAll<HTMLInputElement>('[name=firstName], [name=lastName]')];
  const open = (firstName: string) => {
    ServiceUser.Data.settings = { firstName, lastName: 'Probe' };
    const form = new ProfileForm(root);
    form.mount();
    return form;
  };
  const first = open('Petra');
  for (const field of fields()) {
    field.value = 'Typed';
    field.dispatchEvent(new Event('input'));
  }
  // Lets the form keep what was typed, together with the stored values of that moment: 'Petra' and
  // 'Probe'.
  await lastSaves();
  first.destroy();
  const second = open('Pia');
  // The first name was stored as 'Petra' and is now 'Pia', so the newer value wins. The last name
  // is still 'Probe', so 'Typed' comes back.
  expect(fields().map(({ value }) => value)).toEqual(['Pia', 'Typed']);
  second.destroy();
  pageOwner.emailAddress = undefined;
});

it('clears a reply that the portal does not allow only once the fresh settings say so', async () => {
  ServiceUser.Data.settings = { outOfOffice: { enabled: true, message: 'Away' } };
  // One hour back, in milliseconds, puts the timestamp before the start of this page, so the
  // settings count as left over from an earlier run. The permissions set up above do not include
  // the automatic reply.
  Service.setData('settings', { basicEncryption: { enabled: true }, timestamp: Date.now() - 3_600_000 });
  const form = new RepliesForm(root);
  form.mount();
  expect(save).not.toHaveBeenCalled();
  Service.setData('settings', { basicEncryption: { enabled: true }, timestamp: Date.now() });
  vent.pub('portal:permissions:update');
  // Checked without waiting, so the reset has to go out while the event is being handled.
  expect(save.mock.lastCall?.[0]).toEqual({ outOfOfficeEnabled: false, outOfOfficeMessage: '' });
  form.destroy();
});

it('saves a notification together with those that another device has changed', async () => {
  ServiceUser.Data.settings = { pushNotificationEvents: ['MessagePrinted'] };
  const matrix = new NotificationMatrix(root);
  matrix.mount();
  root.querySelector<HTMLElement>('[aria-label$="recalled: Desktop"]')!.click();
  // the portal has no list of allowed events
  const current = { pushNotificationEvents: ['AttachmentEsigned'] };
  const read = vi.spyOn(ServiceUser, 'getUserSettings');
  // Answers the reading of the settings with the record that the other device has changed.
  read.mockImplementation(() => void vent.pub('api:get:user:settings:complete', current, {}));
  // The expected push list has 'AttachmentEsigned' from the fresh record and no longer
  // 'MessagePrinted' from the one shown at first.
  void matrix.onAccountSettingSave();
  await vi.waitFor(() =>
    expect(save.mock.lastCall?.[0]).toEqual({
      emailNotificationEvents: ['MessageSent'],
      pushNotificationEvents: ['AttachmentEsigned', 'AttachmentEsignDeclined'],
      inAppNotificationEvents: ['MessageRecalled'],
    }),
  );
  // The hook after each test clears only the `save` spy, so this one is removed here.
  read.mockRestore();
  matrix.destroy();
});
