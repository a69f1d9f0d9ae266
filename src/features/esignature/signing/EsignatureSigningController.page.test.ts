import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import type { Device } from '#app/platform/Device';
import { vent } from '#base/bus';
import { fakePortal, GUSTAV, PETRA } from '#model/testing/fakePortal';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { EsignatureSigningController } from './EsignatureSigningController';

const verifyFingerprint = vi.fn<Device['verifyFingerprint']>();
const lifetimes: AbortController[] = [];

beforeEach(() => {
  fakePortal({ permissions: { isTouchValidationEnabled: true, isTouchIdEnabled: true } });
  provide({ Device: { verifyFingerprint } as unknown as Device });
});

afterEach(() => {
  for (const lifetime of lifetimes.splice(0)) {
    lifetime.abort();
    vent.destroy(lifetime);
  }
});

/** Shows signature boxes of the user, one below the other, and of the other signers. */
function showBoxes(count: number, { distance = 100, others = [] as SignatureRecord[] } = {}) {
  const layer = document.body.appendChild(document.createElement('div'));
  const lifetime = new AbortController();
  lifetimes.push(lifetime);
  const sign = vi.fn();
  vent.on('esignature:sign:in:place:sign', sign, lifetime);
  const user = { email: PETRA, firstName: 'Petra ', lastName: 'Probe' };
  const placeholders = Array.from({ length: count }, (_, index) => ({
    type: 'Signature',
    page: 1,
    xPosition: 0,
    yPosition: 700 - distance * index,
  }));
  new EsignatureSigningController({
    guid: 'a1',
    purpose: 'sign',
    signatures: [{ user, order: 1, placeholders } as SignatureRecord, ...others],
    maySign: true,
    pages: [{ width: 612, height: 792, layer }],
    scroller: layer,
    signal: lifetime.signal,
  });
  return { layer, lifetime, sign, inputs: [...layer.querySelectorAll('input')] };
}

it('opens the box for typing after a failed fingerprint, and signs after a good one', async () => {
  const { layer, lifetime, sign, inputs } = showBoxes(1);
  const input = inputs[0]!;

  verifyFingerprint.mockImplementationOnce((_, __, refused) => refused());
  input.dispatchEvent(new PointerEvent('pointerdown'));
  await expect.poll(() => document.activeElement).toBe(input);
  expect([input.readOnly, sign.mock.calls.length]).toEqual([false, 0]);
  expect(input.autocapitalize).toBe('words');

  input.dispatchEvent(new FocusEvent('blur'));
  verifyFingerprint.mockImplementationOnce((_, verified) => verified());
  input.dispatchEvent(new PointerEvent('pointerdown'));
  expect([input.value, sign.mock.calls.length]).toEqual(['Petra Probe', 1]);

  lifetime.abort();
  expect(layer.children).toHaveLength(0);
});

/** The signer presses the preview's button Start. */
const start = () => vent.pub('esignature:focus:next:placeholder');

function fill(input: HTMLInputElement, name: string): void {
  input.focus();
  input.value = name;
  input.dispatchEvent(new InputEvent('input'));
}

it('leads from a box signed by fingerprint to the very next one', () => {
  const { inputs } = showBoxes(3);
  start();
  verifyFingerprint.mockImplementationOnce((_, verified) => verified());
  inputs[0]!.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  expect(document.activeElement).toBe(inputs[1]);
});

it.each(['Enter', 'Tab'])('skips no box when %s confirms a name that has led on already', (key) => {
  const { inputs } = showBoxes(3);
  start();
  const pressKey = () =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
  fill(inputs[0]!, 'Petra Probe');
  expect(document.activeElement).toBe(inputs[1]);
  expect(pressKey()).toBe(false);
  expect(document.activeElement).toBe(inputs[1]);
  pressKey();
  expect(document.activeElement).toBe(inputs[2]);
});

it('signs when Enter confirms the last name', () => {
  const { inputs, sign } = showBoxes(1);
  start();
  fill(inputs[0]!, 'Petra Probe');
  inputs[0]!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  expect(sign).toHaveBeenCalledOnce();
});

it('lets the signer correct a name while other boxes are open', () => {
  const { inputs } = showBoxes(3);
  start();
  fill(inputs[0]!, 'Petra Probe');
  fill(inputs[0]!, 'Petra Prob');
  expect(document.activeElement).toBe(inputs[0]);
});

it('lets the signer reach both of their boxes by pointer, though they lie on each other and under another’s', () => {
  const place = { type: 'Signature', page: 1, xPosition: 0, yPosition: 700 } as const;
  const others = [{ user: { email: GUSTAV }, order: 1, placeholders: [place] }];
  const { layer, inputs } = showBoxes(2, { distance: 0, others });
  layer.style.cssText = 'position: fixed; inset: 0; --scale: 1';
  const pressed = () => document.elementFromPoint(80, 792 - 700 - 15) as HTMLInputElement;
  const first = pressed();
  fill(first, 'Petra Probe');
  expect(new Set([first, pressed()])).toEqual(new Set(inputs));
});
