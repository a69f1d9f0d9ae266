/*
 * Renders the contact list without `pages` in a real browser and checks its words and the tooltip
 * of a disabled tag.
 */
import { render } from 'lit-html';
import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { fakePortal, GUSTAV } from '#model/testing/fakePortal';
import { addTagTooltips, esignatureDesignContactList } from './EsignatureDesignContactList';

it('names the signatories without the addresses that the portal hides, and tells why their tags are disabled', async () => {
  fakePortal({ permissions: { isHideEmailEnabled: true }, contacts: [{ email: GUSTAV, firstName: 'Gustav' }] });
  const root = document.body.appendChild(document.createElement('div'));
  render(esignatureDesignContactList([GUSTAV]), root);
  const removals = addTagTooltips(root, false);
  // The name is expected once, since without an address the tile has no second line.
  expect(root.querySelector('li')!.textContent.match(/\S+/g)).toEqual(['Gustav', 'Sign', 'Initial']);

  // Tab can reach the tag because it is only `aria-disabled`.
  await userEvent.tab();
  await expect.poll(() => document.body.textContent).toContain('Sign on the line is unavailable for this file type.');
  for (const remove of removals) remove();
  root.remove();
});
