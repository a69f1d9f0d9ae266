/*
 * Clicks the activation button of a mounted `AddInPage` and reads the alert that follows, while
 * the page's owner and the saved preference hold different addresses.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fakePortal, PETRA } from '#model/testing/fakePortal';
import { pageOwner } from '#service/session/pageOwner';
import { ServiceUser } from '#service/user/ServiceUser';
import { AddInPage } from './AddInPage';

it('names the address to which the activation message was sent', async () => {
  fakePortal();
  pageOwner.emailAddress = PETRA;
  // typed into the sign-in page on another tab
  App.setPref({ emailAddress: 'nele@harbour.example' });
  // Reports success at once, without a request.
  vi.spyOn(ServiceUser, 'activateUserMessage').mockImplementation((done) => void done?.({}, {}));
  const onAlert = vi.fn();
  vent.on('alert:event', onAlert, onAlert);
  const root = document.createElement('div');
  const page = new AddInPage(root);
  page.mount();
  // Runs after a failure too, since the bus and `pageOwner` outlive this test.
  onTestFinished(() => {
    page.destroy();
    vent.destroy(onAlert);
    pageOwner.emailAddress = undefined;
  });
  root.querySelector<HTMLElement>('.activate-btn')!.click();
  // Until the alert comes, the template yields "undefined", and the poll tries again.
  await expect.poll(() => `${onAlert.mock.lastCall?.[0].message}`).toContain(PETRA);
});
