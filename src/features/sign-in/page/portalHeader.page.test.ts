/*
 * Checks the portal header in two ways: rendered directly from its template, and filled into a
 * `<loginportalheaderwidget>` element that is added to the page after registration. Both read the
 * shared preferences, which the cleanup clears.
 */
import { render } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { portalHeader, registerPortalHeader } from './portalHeader';

registerPortalHeader();

const icon = 'data:image/gif;base64,R0lGODlhAQABAAAAACw=';

afterEach(() => {
  App.setPref({ penName: undefined, penImage: undefined, penBanner: undefined, bannerLink: undefined });
  document.body.replaceChildren();
});

it.each([
  ['https://acme.example/icon.png', 'https://acme.example/icon.png?cb='],
  ['https://acme.example/icon?signed=1', 'https://acme.example/icon?signed=1&cb='],
])('adds a cache-busting parameter to %s', (penImage, start) => {
  App.setPref({ penName: 'Acme', penImage, bannerLink: 'javascript:alert(1)' });
  const place = document.createElement('div');
  render(portalHeader(), place);
  // Only the start is compared, because a timestamp follows `cb=`.
  expect(place.querySelector('img')!.src.startsWith(start)).toBe(true);
  // The `javascript:` link is not accepted as a web address, so the anchor is rendered without an
  // `href`.
  expect(place.querySelector('a')!.hasAttribute('href')).toBe(false);
  expect(place.textContent.trim()).toBe('Acme');
});

it('renders only icon and name with the penonly attribute', async () => {
  App.setPref({ penName: 'Acme', penImage: icon, penBanner: icon });
  document.body.innerHTML = '<loginportalheaderwidget penonly></loginportalheaderwidget>';
  await vi.waitUntil(() => document.querySelector('.penName'));
  // The single match is the icon. The full header would add a link and the banner, making three.
  expect([document.body.textContent.trim(), document.querySelectorAll('img, a').length]).toEqual(['Acme', 1]);
});
