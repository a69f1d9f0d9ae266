import { afterEach, beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { getPortalInfo, portalSlice } from '#app/portal/portalInfo';
import type { Preferences } from '#app/preferences/preferences';
import { addSlices } from '#app/store';
import { PoweredByWidget } from '#widgets/branding/PoweredByWidget';
import '../../../view/styles/index.css';
import { PortalBannerPresenter } from './PortalBannerPresenter';

const picture = (colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path fill="${colour}"/></svg>`)}`;
const [red, blue] = [picture('red'), picture('blue')];
const place = document.createElement('div');
const parts: Array<{ destroy(): void }> = [];
const banner = () => place.querySelector<HTMLImageElement>('.penBanner');
const isNameMarked = () => place.querySelector('.portal-name')!.classList.contains('show-phone');

function show(changes: Partial<Preferences>): void {
  App.setPref({ penName: 'Acme', penImage: red, ...changes });
  parts.push(new PortalBannerPresenter(place));
}

beforeEach(() => {
  addSlices({ portal: portalSlice });
  document.body.append(place);
});
afterEach(() => {
  for (const part of parts.splice(0)) part.destroy();
  App.removePreference('penName', 'penImage', 'penBanner', 'bannerLink', 'poweredByImage', 'poweredByLink');
  place.remove();
});

it('keeps the first banner, and shows icon and name on small screens only', () => {
  show({ penBanner: red });
  App.setPref({ penBanner: blue, penName: 'Globex' });
  getPortalInfo();
  expect([banner()?.src, isNameMarked(), place.textContent?.trim()]).toEqual([red, true, 'Globex']);
});

it('shows icon and name at all sizes when the banner fails to load', async () => {
  show({ penBanner: 'data:image/png,none' });
  await expect.poll(banner).toBe(null);
  expect([isNameMarked(), place.querySelector('.penIcon') !== null]).toEqual([false, true]);
});

it.each([
  ['https://acme.example/', 'https://acme.example/'],
  ['javascript:alert(1)', null],
])('turns the configured link %s into the href %s', (address, target) => {
  show({ bannerLink: address, poweredByImage: blue, poweredByLink: address });
  const note = document.createElement('div');
  parts.push(new PoweredByWidget(note));
  expect(place.querySelector('a')!.getAttribute('href')).toBe(target);
  expect(note.querySelector('a')?.getAttribute('href') ?? null).toBe(target);
  expect(note.querySelector('img')!.src).toBe(blue);
});
