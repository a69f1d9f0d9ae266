import { render } from 'lit-html';
import { expect, it } from 'vitest';
import { App } from '#app/App';
import { pageOwner } from '#service/session/pageOwner';
import type { Sheet } from '../Sheet';
import { pane } from './pane';

it("shows the signed-in user's address while another is typed into the sign-in page on another tab", () => {
  pageOwner.emailAddress = 'petra@acme.example';
  Object.assign(App, { View: { userGroupName: () => 'Professional' } });
  App.setPref({ penName: 'Acme', emailAddress: 'nele@harbour.example' });
  const root = document.createElement('div');
  render(pane({ isLoading: false } as Sheet, { className: '', method: '' }, ''), root);
  pageOwner.emailAddress = undefined;
  expect(root.querySelector('.portal-block')?.textContent?.trim()).toBe('Acme · petra@acme.example · Professional');
});
