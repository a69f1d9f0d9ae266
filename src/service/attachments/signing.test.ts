import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from '../transport/MessagingAPI';
import { attachmentChanges } from './attachmentChanges';
import { signing } from './signing';

beforeEach(() => {
  MessagingAPI.vpsUrl = 'https://portal.example';
});
afterEach(() => {
  vi.unstubAllGlobals();
});

it.each<[string, () => unknown]>([
  ['signs', () => signing.signAttachment('7', 'Petra Probe')],
  ['declines', () => signing.declineAttachment('7', '')],
])('%s with the password and re-authentication token, and does not reuse them', async (_, send) => {
  const requests = stubFetch();
  Object.assign(App, { password: 'cHc=', reauthToken: 'proof' });
  send();
  send();
  const sent = requests.map(({ headers }) => [headers.get('x-vp-password'), headers.get('x-vp-auth-audit')]);
  expect(sent).toEqual([
    ['cHc=', 'proof'],
    [null, null],
  ]);
});

it.each<[string, () => unknown, object]>([
  ['declines without a reason', () => signing.declineAttachment('7', ''), { attachmentGuid: '7' }],
  [
    'removes the deadline',
    () => signing.updateEsignatureDeadline({ attachmentGuid: '7', deadline: false }),
    { attachmentGuid: '7' },
  ],
  [
    'removes all signers',
    () => signing.setDraftESignatures({ attachmentGuid: '7' }),
    { attachmentGuid: '7', signatures: [] },
  ],
  [
    'puts the QR code on the edge',
    () => attachmentChanges.updateAttachmentQRCodeLocation({ guid: '7', x: 0, y: false }),
    { useQrCodeCoordinates: true, attachmentGuid: '7', qrCodeXPosition: 0 },
  ],
])('%s', async (_, send, body) => {
  const requests = stubFetch();
  send();
  expect(await requests[0]!.json()).toEqual(body);
});

it('includes the saved draft in the completion event', async () => {
  stubFetch();
  const draft = { attachmentGuid: '7', signatures: [{ emailAddress: 'petra@acme.example' }] };
  const published = new Promise((done) =>
    vent.once('api:set:draft:esignatures:complete', (_, request) => done(request)),
  );
  signing.setDraftESignatures(draft);
  expect(await published).toEqual(draft);
});
