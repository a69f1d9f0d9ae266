import { render } from 'lit-html';
import { expect, it } from 'vitest';
import { App } from '#app/App';
import type { Sheet } from '../Sheet';
import { pane } from './pane';

it("shows the signed-in user's address while another is typed into the sign-in page on another tab", () => {
  Object.assign(App, { signedInUser: 'petra@acme.example', View: { userGroupName: () => 'Professional' } });
  App.setPref({ penName: 'Acme', emailAddress: 'nele@harbour.example' });
  const root = document.createElement('div');
  render(pane({ isLoading: false } as Sheet, { className: '', method: '' }, ''), root);
  App.signedInUser = undefined;
  expect(root.querySelector('.portal-block')?.textContent?.trim()).toBe('Acme · petra@acme.example · Professional');
});
