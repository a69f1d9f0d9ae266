/*
 * Mounts the controller on a detached element and inspects the rendered wheels: label, fill, size
 * and export state. Each test leaves its controller in `list`, which is destroyed afterwards. The
 * DOM is read straight after construction or a click, so these tests rely on rendering being
 * synchronous.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { TrackingListController } from './TrackingListController';
import type { TrackingWheelItem, WheelExportRequest } from './TrackingWheelItem';

let list: TrackingListController;
afterEach(() => list.destroy());

function draw(item: TrackingWheelItem): HTMLElement {
  list = new TrackingListController({ $el: document.createElement('div'), items: [item] });
  return list.root.querySelector('.charts-container')!;
}

it.each([
  [33.7, '33', '33%'],
  [0, '0', '0%'],
  [150, '150', '100%'],
  ['3 of 8', '3 of 8', '37%'],
  ['1 of 0', '1 of 0', '0%'],
  ['N/A', 'N/A', '0%'],
])('labels %s as %s and fills %s', (value, label, filled) => {
  const wheel = draw({ value });
  expect(wheel.querySelector('.label')!.textContent).toBe(label);
  // The fill is cut down, not rounded, and capped: '3 of 8' is 37.5 percent and fills 37%, while
  // 150 keeps its label but fills 100%.
  expect(wheel.style.getPropertyValue('--filled')).toBe(filled);
  // Only the number 0 disables a wheel. '1 of 0' and 'N/A' also fill 0% but stay enabled.
  expect(wheel.matches('.disabled')).toBe(value === 0);
});

it('is busy and ignores further exports until the exporter calls back', () => {
  const onExportClicked = vi.fn<(request: WheelExportRequest) => void>();
  const localeExport = { EXPORT: 'Export', EXCEL_EXPORT: 'Export to Excel', Inclusive: 'Sent', Exclusive: 'Not Sent' };
  const item = { value: 50, type: 'MessageSent', topTitle: 'Sent' };
  const wheel = draw({ ...item, enableExport: true, localeExport, onExportClicked });
  expect(wheel.querySelector('.icon-excel')!.textContent).toBe('Export to Excel: Sent');
  const entry = wheel.querySelector<HTMLElement>('.exportButtonExclusive')!;
  entry.click();
  // This click arrives while the first export is still running, so the handler must have been
  // called only once.
  entry.click();
  expect([entry.textContent, wheel.matches('.exporting')]).toEqual(['Export Not Sent', true]);
  expect(onExportClicked.mock.calls).toMatchObject([
    [{ exportMode: 'exportButtonExclusive', attributes: { type: 'MessageSent' } }],
  ]);
  onExportClicked.mock.calls[0]![0].onExportFinished();
  expect(wheel.matches('.exporting')).toBe(false);
});

it.each([
  [undefined, ['Sent 90 25px', 'Retrieved 33 25px']],
  [true, ['Sent 90 60px', 'Retrieved 33 60px', 'Failed 0 60px']],
])('makes the wheels of a record of counts, with details: %s', (detailsMode, expected) => {
  // The keys are deliberately not in display order: Sent comes first in the result, and Failed
  // appears only with details.
  const model = { failed: 0, retrieved: 33.7, sent: 90 };
  const details = detailsMode === undefined ? {} : { detailsMode };
  list = new TrackingListController({ $el: document.createElement('div'), model, ...details });
  const wheels = [...list.root.querySelectorAll<HTMLElement>('.charts-container')];
  const partsOf = (wheel: HTMLElement) =>
    ['.title.top', '.label'].map((part) => wheel.querySelector(part)!.textContent).join(' ');
  expect(wheels.map((wheel) => `${partsOf(wheel)} ${wheel.style.getPropertyValue('--size')}`)).toEqual(expected);
});
