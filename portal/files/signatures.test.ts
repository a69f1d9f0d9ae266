import { expect, it } from 'vitest';
import { makePng } from '../bytes/png.ts';
import { useService } from '../testing/testClient';
import { guidFrom } from '../vault/Vault.ts';

const { call, origin, signIn } = useService();
const api = '/svc/acme/api/v1';
const png = (width: number, height: number) => makePng(width, height, () => [0, 0, 0]);

it.each([
  ['the largest size', png(700, 200), 200],
  ['too wide', png(701, 200), 400],
  ['too high', png(700, 201), 400],
  ['too many bytes', Buffer.concat([png(10, 10), Buffer.alloc(150 * 1024)]), 400],
  ['no picture', Buffer.from('GIF89a'), 400],
  ['a broken JPEG', Buffer.from([0xff, 0xd8, 0xff]), 400],
])('stores a signature only within the limits: %s', async (_, picture, status) => {
  const address = `${origin()}${api}/users/signature`;
  const headers = { 'X-vp-session-token': await signIn() };
  const body = new FormData();
  body.append('upload', new Blob([new Uint8Array(picture)]));
  expect((await fetch(address, { method: 'POST', headers, body })).status).toBe(status);
  const stored = await (await fetch(address, { headers })).arrayBuffer();
  expect(picture.equals(Buffer.from(stored))).toBe(status === 200);
});

it.each([{ type: 'qrcode' }, { xPosition: 1.5 }, { yPosition: null }, { page: '2' }])(
  'refuses a box with %o and keeps the design',
  async (flaw) => {
    const options = { token: await signIn() };
    const path = `${api}/attachments/${guidFrom('orchard-survey file 0')}/draft/signatures`;
    const before = await call('GET', path, undefined, options);
    const placeholders = [{ type: 'Initials', xPosition: 1, yPosition: 1, page: 1, ...flaw }];
    const answer = await call('PUT', path, { signatures: [{ emailAddress: 'a@b.example', placeholders }] }, options);
    expect(answer.responseStatus.errorCode).toBe('928');
    expect(await call('GET', path, undefined, options)).toEqual(before);
  },
);
