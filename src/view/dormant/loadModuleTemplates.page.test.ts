import { afterEach, expect, it, vi } from 'vitest';
import { loadModuleTemplates } from './loadModuleTemplates';

afterEach(() => {
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

it('replaces the placeholders whose templates load, from the module folder only', async () => {
  const files: Record<string, string> = { '/Module/header.html': '<h1>Mail</h1>', '/Module/../x.html': 'outside' };
  vi.stubGlobal('fetch', async (address: string) => {
    const text = files[address.replace(/\?t=\d+$/, '')];
    return new Response(text, { status: text ? 200 : 404 });
  });
  document.body.innerHTML = ['header', 'missing', '../x']
    .map((name) => `<div class="K7Module" template="${name}"></div>`)
    .join('');
  await loadModuleTemplates();
  expect([...document.body.children].map((element) => element.getAttribute('template') ?? element.textContent)).toEqual(
    ['Mail', 'missing', '../x'],
  );
});
