import { expect, it, onTestFinished, vi } from 'vitest';
import { provide } from '#app/App';
import type { Device } from '#app/platform/Device';
import { vent } from '#base/bus';
import { fakePortal, PETRA } from '#model/testing/fakePortal';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { EsignatureSigningController } from './EsignatureSigningController';

it('opens the box for typing after a failed fingerprint, and signs after a good one', async () => {
  fakePortal({ permissions: { isTouchValidationEnabled: true, isTouchIdEnabled: true } });
  const verifyFingerprint = vi.fn<Device['verifyFingerprint']>();
  provide({ Device: { verifyFingerprint } as unknown as Device });
  const layer = document.body.appendChild(document.createElement('div'));
  const lifetime = new AbortController();
  const sign = vi.fn();
  vent.on('esignature:sign:in:place:sign', sign, lifetime);
  onTestFinished(() => vent.destroy(lifetime));
  const user = { email: PETRA, firstName: 'Petra', lastName: 'Probe' };
  const placeholders = [{ type: 'Signature', page: 1, xPosition: 0, yPosition: 0 }];
  new EsignatureSigningController({
    guid: 'a1',
    purpose: 'sign',
    signatures: [{ user, order: 1, placeholders } as SignatureRecord],
    maySign: true,
    pages: [{ width: 612, height: 792, layer }],
    scroller: layer,
    signal: lifetime.signal,
  });
  const input = layer.querySelector('input')!;

  verifyFingerprint.mockImplementationOnce((_, __, refused) => refused());
  input.dispatchEvent(new PointerEvent('pointerdown'));
  await expect.poll(() => document.activeElement).toBe(input);
  expect([input.readOnly, sign.mock.calls.length]).toEqual([false, 0]);

  input.dispatchEvent(new FocusEvent('blur'));
  verifyFingerprint.mockImplementationOnce((_, verified) => verified());
  input.dispatchEvent(new PointerEvent('pointerdown'));
  expect([input.value, sign.mock.calls.length]).toEqual(['Petra Probe', 1]);

  lifetime.abort();
  expect(layer.children).toHaveLength(0);
});
