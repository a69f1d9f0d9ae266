import { afterEach, beforeEach, expect, it } from 'vitest';
import { striptags } from '#base/html/striptags';
import { BodyFrame } from '#widgets/message-body/BodyFrame';
import { messageBody } from '#widgets/message-body/messageBody';
import './MessageViewContainer.css';

const page = document.createElement('div');
const content = () => page.querySelector('.msg-body > *')!.shadowRoot!;

beforeEach(() => {
  page.innerHTML = '<h2 class="mine">Subject</h2><div class="msg-body"></div>';
  document.body.append(page);
});

afterEach(() => page.remove());

const show = (body: string) =>
  new BodyFrame(page.querySelector('.msg-body')!).show(messageBody(striptags(body), { isPlainText: false }));

it('confines the styles of a message to its body, including fixed positioning', () => {
  const everywhere = 'position: fixed !important; inset: 0 !important; display: block !important';
  show(`<style>.mine, h2 { display: none } :host, div { ${everywhere} }</style><p>Text</p><div>Over all</div>`);
  expect(page.querySelector<HTMLElement>('h2')!.offsetHeight).toBeGreaterThan(0);
  const room = page.querySelector('.msg-body')!.getBoundingClientRect();
  for (const element of [content().host, content().querySelector('div')!]) {
    const { top, bottom } = element.getBoundingClientRect();
    expect([top >= room.top, bottom <= room.bottom]).toEqual([true, true]);
  }
});

it('opens mailto links in the composer, and keeps anchor links from changing the route', async () => {
  const before = location.hash;
  show('<a href="#">Top</a> <a href="#end">End</a> <p id="end">.</p> <a href="mailto:bo@x.org">Bo</a>');
  const [top, end, bo] = content().querySelectorAll('a');
  top!.click();
  end!.click();
  bo!.click();
  await expect.poll(() => location.hash).toBe('#m/_/c?to=bo%40x.org');
  history.back();
  await expect.poll(() => location.hash).toBe(before);
});
