import { expect, it } from 'vitest';
import { App } from '#app/App';
import { currentViewer } from './viewer';

it('remains the signed-in user while another address is typed into the sign-in page on another tab', () => {
  Object.assign(App, { signedInUser: 'petra@acme.example', userPermissionsManager: {} });
  App.setPref({ emailAddress: 'nele@harbour.example' });
  expect(currentViewer().email).toBe('petra@acme.example');
  App.signedInUser = undefined;
});
