import { expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { call, send, signIn } = useService();
const [petra, gustav] = ['professional@acme.example', 'guest@acme.example'];

/** Delivers a document to Petra and Gustav. Returns a function that posts to it, and resolves with the error code. */
async function deliver(fyeoType = 'Disabled') {
  const files = [{ name: 'Lease.pdf', type: 'ESignature' }];
  const message = { from: 'wanda@acme.example', to: [petra, gustav], fyeoType, password: '2468', files };
  const [guid] = (await call('POST', '/control/messages', message)).attachmentGuids;
  return async (action: string, headers: Record<string, string> = {}, user = petra) => {
    const path = `/svc/acme/api/v1/attachments/${guid}/${action}`;
    const answer = await call('POST', path, { answer: 'Petra Probe' }, { token: await signIn(user), headers });
    return answer.responseStatus?.errorCode;
  };
}

async function reauthenticate(emailAddress: string): Promise<Record<string, string>> {
  const form = new URLSearchParams({ portal: 'acme', reauth: 'esignature', emailAddress });
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
  const { searchParams } = new URL((await send('POST', '/idp/login', `${form}`, { headers })).headers.get('Location')!);
  return { 'x-vp-auth-audit': searchParams.get('ReauthToken')! };
}

it.each([
  ['UniquePassword', false, '2468', 'Quorvel-1'],
  ['AccountPassword', false, 'Quorvel-1', '2468'],
  ['UniquePassword', true, 'Quorvel-1', '2468'],
  ['Disabled', true, 'Quorvel-1', '2468'],
])('signs a document with %s, re-authentication forced: %s, only with %s', async (fyeoType, enabled, right, wrong) => {
  await call('POST', '/control/settings', { service: { forceESignatureReauthentication: { enabled } } });
  const post = await deliver(fyeoType);
  expect(await post('signature')).toBe('907');
  expect(await post('signature', { 'x-vp-password': btoa(wrong) })).toBe('907');
  expect(await post('signature', { 'x-vp-password': btoa(right) })).toBeUndefined();
});

it('takes a re-authentication token from its own person, once', async () => {
  const [first, second] = [await deliver('AccountPassword'), await deliver('AccountPassword')];
  expect(await first('signature', await reauthenticate(gustav))).toBe('907');
  const token = await reauthenticate(petra);
  expect(await first('signature', token)).toBeUndefined();
  expect(await second('signature', token)).toBe('907');
});

it('takes a decline without a proof, and then nothing more from anybody', async () => {
  const post = await deliver('UniquePassword');
  expect(await post('signature/decline', {}, gustav)).toBeUndefined();
  expect(await post('signature', { 'x-vp-password': btoa('2468') })).toBe('1091');
  expect(await post('signature/decline')).toBe('1091');
});
