import { afterEach, expect, it, vi } from 'vitest';
import { ready } from './ready';

afterEach(() => document.body.replaceChildren());

it('mounts each current or future element once and disposes its widget on removal', async () => {
  const seen: string[] = [];
  const note = (name: string) => (element: HTMLElement) => {
    seen.push(`${name} on ${element.id}`);
    return () => void seen.push(`${name} off ${element.id}`);
  };
  document.body.innerHTML = '<x-widget id="1"></x-widget>';
  ready('x-widget', note('a'));
  ready('x-widget, x-other', note('b'));
  expect(seen).toEqual(['a on 1']);

  document.body.innerHTML = '<p><x-other id="2"></x-other><x-widget id="3"></x-widget></p>';
  await vi.waitFor(() => expect(seen).toHaveLength(4));
  expect(seen).toEqual(['a on 1', 'a off 1', 'a on 3', 'b on 2']);
});
