/*
 * Renders message bodies through BodyFrame in a real page and checks that their styles and links
 * stay out of the document around them. Each test starts with a heading and an empty place, and
 * `show` sends its HTML through `striptags` and `messageBody` before the frame gets it. Route
 * changes are not carried out but collected in `routes`.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { provide } from '../app/App';
import { striptags } from '../base/striptags';
import { BodyFrame } from './BodyFrame';
import './MessageViewContainer.css';
import { messageBody } from './messageBody';

const page = document.createElement('div');
const routes: unknown[] = [];
/**
 * Looked up anew on each call, since the markup is rebuilt for every test. The shadow root can be
 * read because BodyFrame attaches it in open mode.
 */
const content = () => page.querySelector('.msg-body > *')!.shadowRoot!;

beforeEach(() => {
  page.innerHTML = '<h2 class="mine">Subject</h2><div class="msg-body"></div>';
  document.body.append(page);
  provide({ setRoute: (...asked) => void routes.push(asked) });
});

afterEach(() => {
  page.remove();
  // Emptied in place, because the provided `setRoute` keeps pushing to this same array.
  routes.length = 0;
});

const show = (body: string) =>
  new BodyFrame(page.querySelector('.msg-body')!).show(messageBody(striptags(body), { isPlainText: false }));

it('keeps the styles of a message in its place, even what they fix to the window', () => {
  const everywhere = 'position: fixed !important; inset: 0 !important; display: block !important';
  show(`<style>.mine, h2 { display: none } :host, div { ${everywhere} }</style><p>Text</p><div>Over all</div>`);
  // An element under `display: none` has an offsetHeight of 0, so any height shows that the
  // message's `h2` rule stopped at the frame.
  expect(page.querySelector<HTMLElement>('h2')!.offsetHeight).toBeGreaterThan(0);
  const room = page.querySelector('.msg-body')!.getBoundingClientRect();
  for (const element of [content().host, content().querySelector('div')!]) {
    const { top, bottom } = element.getBoundingClientRect();
    expect([top >= room.top, bottom <= room.bottom]).toEqual([true, true]);
  }
});

it('takes mail links to our own composition, and lets no other link change the route', () => {
  const { hash } = location;
  show(
    '<a href="mailto:bo@x.org?subject=Clocks %26 bells">Bo</a> <a href="#">Top</a> <a href="#end">End</a> <p id="end">.</p>',
  );
  // Only the first link may ask for a route. "#" names no place and "#end" merely scrolls, and
  // both have their default prevented, so the hash stays as it was.
  for (const link of content().querySelectorAll('a')) link.click();
  const route = { module: 'm', folder: null, action: 'c', guid: null, subAction: null };
  expect(routes).toEqual([[route, { to: 'bo@x.org', subject: 'Clocks & bells' }]]);
  expect(location.hash).toBe(hash);
});
