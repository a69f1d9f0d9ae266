import { render } from 'lit-html';
import { expect, it, onTestFinished } from 'vitest';
import type { Html } from '#base/html/markup';
import type { DOZCompose } from '../draft/DOZCompose';
import { QuotedThread } from './QuotedThread';

it('opens a quoted link elsewhere, unless it leads to a place in the quote', () => {
  const page = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => page.remove());
  const links = ['https://x.example/', '#m/am/s', '#end'].map((address) => `<a href="${address}">a</a>`).join('');
  const compose = { draft: { quote: links as Html }, route: {}, screen: { update: () => thread.showQuote() } };
  const thread = new QuotedThread(compose as unknown as DOZCompose);
  render(thread.template(), page);
  page.querySelector('button')!.click();
  const shown = page.querySelector('.msg-body > *')!.shadowRoot!.querySelectorAll('a');
  expect([...shown].map(({ target }) => target)).toEqual(['_blank', '_blank', '']);
});
