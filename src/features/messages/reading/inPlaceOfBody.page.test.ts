import { render } from 'lit-html';
import { expect, it, vi } from 'vitest';
import { useEnglish } from '#locale/testing/useEnglish';
import { lockPanel } from './inPlaceOfBody';

it('keeps Firefox from filling in the account password where a PIN is asked for', () => {
  useEnglish();
  const userAgent = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Firefox/140.0');
  const filling = (['fyeo', 'confidential'] as const).map((lock) => {
    render(lockPanel(lock, false, vi.fn()), document.body);
    return document.querySelector('input')!.autocomplete;
  });
  expect(filling).toEqual(['new-password', 'off']);
  userAgent.mockRestore();
});
