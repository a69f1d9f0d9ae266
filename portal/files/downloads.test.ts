import { expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { call, send, signIn } = useService();
const api = '/svc/acme/api/v1';

async function deliver(more: object = {}) {
  const files = [{ name: 'Notes.txt', text: 'Tick' }];
  const message = { from: 'guest@acme.example', to: ['professional@acme.example'], files, ...more };
  const { attachmentGuids } = await call('POST', '/control/messages', message);
  return { guid: attachmentGuids[0], token: await signIn() };
}

it('serves the legacy download page to a valid session, and never for a protected file', async () => {
  const page = (token: string, guid: string) =>
    send('GET', `/acme/services/downloads/attachments.aspx?t=${token}&at=${guid}&F=Y`);
  const { guid, token } = await deliver();
  expect(await (await page(token, guid)).text()).toContain('Tick');
  expect((await page('stale', guid)).status).toBe(401);
  const locked = await deliver({ fyeoType: 'UniquePassword', password: '2468' });
  expect((await page(token, locked.guid)).status).toBe(403);
});

it("names a download with the characters that the header's format allows", async () => {
  const name = "Anna's (last) clock*.txt";
  const { guid, token } = await deliver({ files: [{ name, text: 'Tick' }] });
  const { headers } = await send('GET', `${api}/attachments/${guid}`, undefined, { token });
  const [, encoded = ''] = /^attachment; filename\*=UTF-8''([\w.%-]+)$/.exec(headers.get('Content-Disposition')!) ?? [];
  expect(decodeURIComponent(encoded)).toBe(name);
});

it('describes a recalled file to its recipient, but does not hand it out', async () => {
  const { guid, token } = await deliver({ recall: true });
  expect(await call('GET', `${api}/attachments/${guid}/details`, undefined, { token })).toMatchObject({
    hasAccess: false,
    shares: [{ unshareReason: 'Recalled by Message' }],
  });
  const refusal = await call('POST', `${api}/attachments/${guid}/downloadtoken`, {}, { token });
  expect(refusal.responseStatus.errorCode).toBe('907');
});

it('has samples for every state of an attachment list', async () => {
  const token = await signIn();
  const get = (path: string) => call('GET', api + path, undefined, { token });
  const { results } = await get('/messages/search?pageSize=200');
  const names: string[][] = results.map(({ attachments }: { attachments: Array<{ fileName: string }> }) =>
    attachments.map(({ fileName }) => fileName),
  );
  expect(names.some(({ length }) => length >= 5)).toBe(true);
  expect(names.some((files) => new Set(files).size < files.length)).toBe(true);
  expect((await get('/attachments/search?filter={types:[Normal]}')).totalItems).toBeGreaterThan(25);
});
