import { expect, it, onTestFinished, vi } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { activeLeaveGuard } from '#view/leaving/leaveGuard';
import { UserSignatureView } from './UserSignatureView';

it('asks before a phone leaves its full-screen window with a drawing', () => {
  fakePortal();
  provide({ mode: 'mobile' });
  const view = new UserSignatureView(document.body.appendChild(document.createElement('main')), {
    subType: undefined,
    upload: vi.fn(),
    onWindowCancelled: vi.fn(),
  });
  onTestFinished(() => {
    view.destroy();
    view.root.remove();
    provide({ mode: 'regular' });
  });
  const drawingWindow = () => document.querySelector('.UserSignatureWindow');
  const draw = () => {
    view.root.querySelector<HTMLElement>('.designModeButton')!.click();
    for (const [type, clientX] of [
      ['pointerdown', 50],
      ['pointermove', 60],
    ] as const)
      drawingWindow()!
        .querySelector('canvas')!
        .dispatchEvent(new PointerEvent(type, { clientX, clientY: 50 }));
  };
  draw();
  drawingWindow()!.querySelector<HTMLElement>('.icon-close')!.click();
  expect(activeLeaveGuard()).toBeUndefined();

  draw();
  const leave = vi.fn();
  vent.once('confirm:event', ({ callback }) => callback?.(false));
  activeLeaveGuard()!.confirmLeave(leave);
  expect([leave.mock.calls.length, Boolean(drawingWindow())]).toEqual([0, true]);
  vent.once('confirm:event', ({ callback }) => callback?.(true));
  activeLeaveGuard()!.confirmLeave(leave);
  expect([leave.mock.calls.length, drawingWindow(), activeLeaveGuard()]).toEqual([1, null, undefined]);
});
