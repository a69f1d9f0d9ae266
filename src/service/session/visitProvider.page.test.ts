/*
 * Opens a provider page in a frame and posts two return messages to the window, of which the
 * promise must take the one whose source is that frame.
 */
import { expect, it } from 'vitest';
import { addSlices } from '#app/store';
import { visitProvider } from './visitProvider';

addSlices({ locale: () => ({ Popup: { CLOSE: 'Close' }, Login: { USER_AUTH: { SSO: 'Login' } } }) as never });

it('takes what a provider returns on another origin from its own frame only', async () => {
  const returned = visitProvider('about:blank', true);
  const frame = document.querySelector('iframe')!;
  const send = (source: Window, providerQuery: string) =>
    window.dispatchEvent(new MessageEvent('message', { source, data: { providerQuery } }));
  // Goes first, because the promise would keep this query if the source were not compared.
  send(window, '?ReauthToken=forged');
  send(frame.contentWindow!, '?ReauthToken=a+b');
  expect(await returned).toBe('?ReauthToken=a+b');
  expect(frame.isConnected).toBe(false);
});
