import { expect, it } from 'vitest';
import { App } from '#app/App';
import { pageOwner } from '#service/session/pageOwner';
import { currentViewer } from './viewer';

it('remains the signed-in user while another address is typed into the sign-in page on another tab', () => {
  pageOwner.emailAddress = 'petra@acme.example';
  Object.assign(App, { userPermissionsManager: {} });
  App.setPref({ emailAddress: 'nele@harbour.example' });
  expect(currentViewer().email).toBe('petra@acme.example');
  pageOwner.emailAddress = undefined;
});
