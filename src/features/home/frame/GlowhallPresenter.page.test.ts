import { expect, it, onTestFinished } from 'vitest';
import { provide } from '#app/App';
import { portalSlice } from '#app/portal/portalInfo';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { GlowhallPresenter } from './GlowhallPresenter';

it('returns when the file that was previewed in its place closes, unless an item has opened since', () => {
  addSlices({ portal: portalSlice });
  fakePortal();
  provide({ singleMode: { enabled: false, tlOnly: false, hideTL: false } });
  const home = new GlowhallPresenter(document.createElement('div'));
  onTestFinished(() => home.destroy());
  const isHidden = () => home.root.classList.contains('hide');
  home.show();
  vent.pub('remove:glowhall');
  vent.pub('remove:glowhall');
  expect(isHidden()).toBe(true);
  vent.pub('pdfviewer:removed');
  expect(isHidden()).toBe(false);

  vent.pub('remove:glowhall');
  home.hide();
  vent.pub('pdfviewer:removed');
  expect(isHidden()).toBe(true);
});
