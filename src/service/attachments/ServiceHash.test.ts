import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { stubXhr } from '../testing/stubXhr';
import { ServiceHash } from './ServiceHash';

const blob = new File(['Tick'], 'secret.txt', { type: 'text/plain' });
const post = () =>
  new Promise((done) =>
    vent.pub(
      'api:upload:hash:calculation:chunk',
      { hashToken: 'T', chunkNumber: 2, blob, url: 'http://files.example:81/2' },
      done,
    ),
  );

beforeEach(() => {
  App.sessionToken = undefined;
  App.setPref({ token: false });
  stubXhr();
  ServiceHash.bind();
});
afterEach(() => {
  ServiceHash.unbind();
  vi.unstubAllGlobals();
});

it('posts a chunk as form data, without the file name', async () => {
  const requests = stubFetch();
  expect(await post()).toEqual({});
  App.setPref({ token: 'session' });
  await post();
  expect(requests.map(({ headers }) => headers.get('X-vp-session-token'))).toEqual([null, 'session']);
  expect(requests[0]).toMatchObject({ url: 'https://files.example/2', method: 'POST', credentials: 'include' });
  expect(requests[0]!.headers.get('x-vp-client-name')).toBe('WebApp');
  const form = await requests[0]!.formData();
  expect([...form.keys()]).toEqual(['upload', 'hashToken', 'chunkNumber']);
  expect([form.get('hashToken'), form.get('chunkNumber')]).toEqual(['T', '2']);
  const upload = form.get('upload') as File;
  expect([upload.name, upload.type, await upload.text()]).toEqual(['blob', 'application/octet-stream', 'Tick']);
});

it.each<[string, () => Response | Promise<Response>, number]>([
  ['refused', () => json({}, 500), 500],
  ['lost', () => Promise.reject(new TypeError('No network')), 0],
  ['answered with a web page', () => new Response('\n<!DOCTYPE html><title>Blocked</title>'), 200],
])('reports a chunk that was %s', async (_, answer, errorCode) => {
  stubFetch(answer);
  expect(await post()).toMatchObject({ responseStatus: { errorCode } });
});
