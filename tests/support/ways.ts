// Lets one journey run by mouse on a desktop, by touch on a phone, and with the keyboard alone.
import type { Locator, Page } from 'playwright-core';
import { newPage, professional, resumeSession, sizes } from './journey.ts';
import { tabTo } from './keyboard.ts';

/** For `it.each(everyWay)('… by %s', async (way) => …)`. */
export const everyWay = ['mouse', 'touch', 'keyboard'] as const;
export type Way = (typeof everyWay)[number];

const ways = new WeakMap<Page, Way>();
const maxTabStops = 200;

export async function newPageBy(way: Way, size = way === 'touch' ? sizes.phone : sizes.desktop): Promise<Page> {
  const page = await newPage(size);
  ways.set(page, way);
  return page;
}

export async function signedInBy(way: Way, route = ''): Promise<Page> {
  const page = await newPageBy(way);
  await resumeSession(page, professional, `/acme/${route}`);
  return page;
}

/** Operates a control in the way of its page, by default with the mouse. `force` admits a disabled control. */
export async function activate(control: Locator, options: { force?: boolean } = {}): Promise<void> {
  const page = control.page();
  const way = ways.get(page);
  if (way === 'touch') return control.tap(options);
  if (way !== 'keyboard') return control.click(options);
  await tabTo(control, maxTabStops);
  await page.keyboard.press((await control.getAttribute('type')) === 'checkbox' ? 'Space' : 'Enter');
}
