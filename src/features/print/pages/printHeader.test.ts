import { expect, it, onTestFinished, vi } from 'vitest';
import { loadQrCode } from './printHeader';

it('leaves out a QR code that the service never sends', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const qrcode = loadQrCode(() => {}, new AbortController().signal);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await qrcode).toBeUndefined();
});
