import { afterEach, expect, it } from 'vitest';
import { EventUtils } from './EventUtils';

afterEach(() => document.body.replaceChildren());

it('cycles through the fields of a popup with Tab', () => {
  document.body.innerHTML = `
    <input>
    <dialog open><div class="window-body">
      <p><input></p><p><input></p><p><input></p>
    </div></dialog>`;
  const fields = [...document.querySelectorAll<HTMLInputElement>('.window-body input')];
  let passed = 0;
  document.querySelector('dialog')!.addEventListener('keydown', () => (passed += 1));
  for (const field of fields) field.addEventListener('keydown', EventUtils.bindingTabEventToPopupFields);
  const press = (shiftKey: boolean) => {
    const event = new KeyboardEvent('keydown', { key: 'Tab', shiftKey, bubbles: true, cancelable: true });
    document.activeElement!.dispatchEvent(event);
    return event.defaultPrevented && fields.indexOf(document.activeElement as HTMLInputElement);
  };
  fields[0]!.focus();
  expect([false, false, false, true, true].map(press)).toEqual([1, 2, 0, 2, 1]);
  expect(passed).toBe(0);
});

it.each([
  [undefined, false, true, 'physical'],
  ['Room 5', true, true, 'physical'],
  ['zoom room', true, true, 'physical'],
  ['https://x.zoom.us/j/1', true, false, 'zoom'],
  ['https://gotomeet.me/ann', true, false, 'gotomeeting'],
  ['https://x.org', true, false, 'physical'],
  ['https://zoom.us.evil.example/zoom', true, false, 'physical'],
  ['https://zoom.us@evil.example', true, false, 'physical'],
])('parses the location %s', (location, exist, physical, type) => {
  expect(EventUtils.locationParsing(location)).toEqual({ exist, physical, type, location: location ?? '' });
});
