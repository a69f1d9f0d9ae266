import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import type { UserContact } from '#model/people/UserContact';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { addressesOf, draftFor } from '../draft/Draft';
import { RecipientList } from './RecipientList';

const contact = (name: string, more: Partial<UserContact> = {}): UserContact => ({
  email: `${name}@x.org`,
  firstName: name,
  status: 'master',
  ...more,
});
const pickerRows = () => [...document.querySelectorAll<HTMLElement>('.ContactListWindow label')];
let list: RecipientList;

function setUp(to: string[], scene: Parameters<typeof fakePortal>[0] = {}) {
  fakePortal(scene);
  const route = { module: 'm', action: 'c' };
  const draft = draftFor(route);
  list = new RecipientList({
    draft,
    route,
    screen: { focus() {} },
    change: (changes) => Object.assign(draft, changes),
  });
  draft.to = to.map((name) => ({ address: `${name}@x.org`, text: name }));
  list.memberList = [
    contact('ann', { userGroupType: 'Professional' }),
    contact('bob', { totalMessagesSentTo: 1, totalMessagesReceivedFrom: 1 }),
    contact('alias', { status: 'Verified' }),
    contact('gone', { state: 'Disabled' }),
    contact('cy', { status: 'device' }),
  ];
  return draft;
}

/** Gives Ann and Bob labels on one document. Returns the spy on the request that stores labels. */
async function giveLabels() {
  let signatures: DraftSignature[] = [{ emailAddress: 'ann@x.org' }, { emailAddress: 'bob@x.org' }];
  vi.spyOn(ServiceAttachment, 'getDraftESignatures').mockImplementation((_, done) => void done?.({ signatures }, {}));
  await list.signatures.load([fakeFile({ type: 'ESignature' })]);
  return vi.spyOn(ServiceAttachment, 'setDraftESignatures').mockImplementation((list, done) => {
    signatures = list.signatures ?? [];
    done?.({}, {});
  });
}

afterEach(() => {
  vent.destroy(list);
  list.destroy();
  vi.restoreAllMocks();
});

it.each([
  [{ restrictions: 'None' }, ['bob (bob@x.org)', 'ann (ann@x.org)', 'cy (cy@x.org) ☎']],
  [{ restrictions: 'ProfessionalUsersOnly' }, ['ann (ann@x.org)']],
  [{ restrictions: 'EmailAddressOnly', allowedEmailAddress: 'a@b.org' }, ['a@b.org (a@b.org)']],
  [{ restrictions: 'EmailAddressOnly' }, []],
] as const)('lists the allowed people, most messages first: %o', async (restriction, expected) => {
  setUp([], { settings: { createMessage: { enabled: true, ...restriction } } });
  await list.openPicker('to');
  expect(pickerRows().map(({ textContent }) => textContent.trim())).toEqual(expected);
});

it('removes only the unticked people, with their labels, and keeps those that the picker never listed', async () => {
  const draft = setUp(['ann', 'cy', 'alias', 'stranger']);
  const store = await giveLabels();
  await list.openPicker('to');
  const [bob, ann] = pickerRows();
  bob!.click();
  ann!.click();
  document.querySelector<HTMLElement>('.ContactListWindow .btn-primary')!.click();
  expect(addressesOf(draft.to)).toEqual(['cy@x.org', 'alias@x.org', 'stranger@x.org', 'bob@x.org']);
  await expect
    .poll(() => store.mock.calls)
    .toMatchObject([[{ signatures: [{ emailAddress: 'bob@x.org' }] }, expect.anything()]]);
});

it('asks before removing a signer, but not before moving one to Cc', async () => {
  const draft = setUp(['ann', 'bob'], { permissions: { isESignatureDesignEnabled: true } });
  const store = await giveLabels();
  const onQuestion = vi.fn();
  vent.on('confirm:event', onQuestion, list);
  list.requestRemoval('to', 'ann@x.org');
  onQuestion.mock.lastCall![0].callback(false);
  expect(draft.to).toHaveLength(2);
  onQuestion.mock.lastCall![0].callback(true);

  list.move('bob@x.org', 'to', 'cc');
  expect([draft.to, addressesOf(draft.cc)]).toEqual([[], ['bob@x.org']]);
  expect(onQuestion).toHaveBeenCalledOnce();
  await expect.poll(() => store.mock.lastCall?.[0].signatures).toEqual([]);
});

it('keeps the labels that were stored in another window when a signer is removed', async () => {
  setUp(['ann', 'bob', 'cy']);
  const store = await giveLabels();
  const signatures = [{ emailAddress: 'ann@x.org' }, { emailAddress: 'cy@x.org' }];
  ServiceAttachment.setDraftESignatures({ attachmentGuid: fakeFile().guid, signatures });
  list.remove('to', ['ann@x.org']);
  await expect.poll(() => store.mock.lastCall?.[0].signatures).toEqual([{ emailAddress: 'cy@x.org' }]);
});

it('keeps the labels of a signer who has left only Cc, or is back in To', async () => {
  setUp(['ann', 'bob']);
  const store = await giveLabels();
  const document = fakeFile({ type: 'ESignature' });
  const signatories = ['ann@x.org', 'bob@x.org'];
  list.remove('cc', ['ann@x.org']);
  await list.signatures.complete([document], signatories);
  expect(store).not.toHaveBeenCalled();

  list.remove('to', ['ann@x.org']);
  await expect.poll(() => store.mock.lastCall?.[0].signatures).toEqual([{ emailAddress: 'bob@x.org' }]);
  const signatures = signatories.map((emailAddress) => ({ emailAddress }));
  ServiceAttachment.setDraftESignatures({ attachmentGuid: document.guid, signatures });
  await list.signatures.complete([document], signatories);
  expect(store.mock.lastCall?.[0].signatures).toEqual(signatures);
});

it('sends no document with the labels of a removed signer, also when their removal was not stored at first', async () => {
  setUp(['ann', 'bob']);
  const store = await giveLabels();
  const failure = { responseStatus: { errorCode: '500', message: 'Not now.' } };
  const document = fakeFile({ type: 'ESignature' });
  const complete = () => list.signatures.complete([document], ['bob@x.org']);
  const onAlert = vi.fn();
  vent.on('alert:event', onAlert, list);

  for (let i = 0; i < 2; i++) store.mockImplementationOnce((_, done) => void done?.(failure, {}));
  list.remove('to', ['ann@x.org']);
  expect(await complete()).toBe(false);
  expect(onAlert.mock.calls).toMatchObject([[{ text: 'Not now.' }]]);
  expect(await complete()).toBe(true);
  expect(store.mock.lastCall?.[0].signatures).toEqual([{ emailAddress: 'bob@x.org' }]);
  expect(await complete()).toBe(true);
  expect(store).toHaveBeenCalledTimes(3);
});

it('announces who has been added and removed, but not those with whom the compose starts', async () => {
  const draft = setUp([]);
  const people = ['ann', 'bob', 'cy', 'di', 'ed', 'flo'].map((name) => ({ address: `${name}@x.org`, text: name }));
  list.add('to', [{ address: 'zoe@x.org', text: 'zoe' }]);
  draft.phase = 'editing';
  list.add('to', people.slice(0, 2));
  list.add('cc', people);
  list.remove('to', ['ANN@x.org', 'stranger@x.org']);
  const said = () => [...document.querySelectorAll('.announcements p')].map(({ textContent }) => textContent);
  await expect.poll(said).toEqual(['ann, bob added', '6 added', 'ann removed']);
});
