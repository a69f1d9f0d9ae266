import { expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { send, call, signIn } = useService();
const professional = 'professional@acme.example';

/** Headers with an access token for the person's account, as the identity proxy issues it. */
async function connect(provider: 'Microsoft' | 'Google'): Promise<Record<string, string>> {
  await call('POST', '/control/people', { emailAddress: professional, provider });
  const path = `/svc/acme/api/v1/user/resources/${provider === 'Google' ? 'google' : 'outlook'}/connect`;
  const { access_token } = await call('POST', path, {}, { token: await signIn() });
  return { Authorization: `Bearer ${access_token}` };
}

it('takes four requests of a mailbox at once', async () => {
  const headers = await connect('Microsoft');
  await call('POST', '/control/rules', { path: '/outside/graph/*', answerDelay: 1000, times: 4 });
  const read = () => send('GET', '/outside/graph/v1.0/me', undefined, { headers });
  const answers = await Promise.all([1, 2, 3, 4, 5].map(read));
  const refused = answers.filter(({ status }) => status === 429);
  expect(refused.map((answer) => answer.headers.get('Retry-After'))).toEqual(['1']);
  expect((await read()).status).toBe(200);
});

it('refuses the parts of a batch that a rule names', async () => {
  const headers = { ...(await connect('Google')), 'Content-Type': 'multipart/mixed; boundary=b' };
  const labels = '/outside/google/gmail/v1/users/me/labels';
  await call('POST', '/control/rules', { path: `${labels.replace('gmail', 'batch/gmail')}/SENT`, status: 429 });
  const body = ['INBOX', 'SENT'].map((id) => `--b\n\nGET ${labels}/${id}\n\n`).join('');
  const statuses = async () =>
    (await (await send('POST', '/outside/google/batch', `${body}--b--`, { headers })).text()).match(
      /(?<=HTTP\/1.1 )\d+/g,
    );
  expect([await statuses(), await statuses()]).toEqual([
    ['200', '429'],
    ['200', '200'],
  ]);
});

it('refuses what the owner has not permitted', async () => {
  const scopes = ['https://mail.google.com/', 'https://www.googleapis.com/auth/calendar'];
  const path = `/outside/google/o/oauth2/v2/auth?response_type=token&scope=email%20${scopes.join('%20')}`;
  const form = `${new URLSearchParams({ owner: professional, permission: scopes[0]! })}`;
  const back = await send('POST', path, form, { headers: { 'Content-Type': 'application/x-www-form-urlencoded' } });
  const token = new URL(back.headers.get('Location')!).hash.match(/access_token=([^&]+)/)?.[1];
  const headers = { Authorization: `Bearer ${token}` };
  const statusOf = async (resource: string) =>
    (await send('GET', `/outside/google/${resource}`, undefined, { headers })).status;
  expect(await statusOf('gmail/v1/users/me/labels')).toBe(200);
  expect(await statusOf('calendar/v3/users/me/calendarList')).toBe(403);
});
