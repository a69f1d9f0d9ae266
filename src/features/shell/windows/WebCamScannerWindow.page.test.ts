import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vent } from '#base/bus';
import { WebCamScannerWindow } from './WebCamScannerWindow';

/** QR codes of 41 by 41 squares, one bit per square, in base64. */
const codes = {
  'https://acme.example/m/1':
    '/mCIiz/BBu7ukG60IiIrt0SqqqXbpUREQuwQ0RExB/qqqqr+ATERGQDv6ZmdYhyszMxwCMF3dwyljxERMg72ERESyoOqqqhUeQiIgQfD7u7uFs7iIibj2Cu7unKugIiIlt2u7u7uNzqqqq3VKd3d3qdud3d3/kJRER0qZ3mZnaZmfMzMchS/d3ctPjURESGCbxEREsuPqqqIXl6IiIEGse7u7ta/giIu+gB7u7pHv7iIiOpQVu7u0buuqqqvldPd3dDi6vd3djsF0REeWv75mZcXgA==',
  'see http://acme.example':
    '/hZmZz/BORERkG6x3d2rt0nd3dXbo6qqquwR7u7tB/qqqqr+Aa7u7gDvmiIkYmgfu7p4nMSIiJXOte7u/bKxqqqtko7d3d6vz3d3Z37A0REdaOcZmZ3nunzMzXolx3d3KLk9ERETAbURERKIbaqqqF99CIiIh/iu7uoVU+IiJPK6G7u6O4CYiIiSxobu7v419qqqrdIF3d3epj33d2b+qJERGWm/mZmd/4B8zMzEP793d2qwXREREQutEREPzdGqqqBS6giIhGMFbu7spv7iIir7gA==',
};

let held: keyof typeof codes | undefined;
let camera: MediaStream;
let timer: ReturnType<typeof setInterval>;
let scanner: WebCamScannerWindow;
const open = vi.spyOn(window, 'open');
const link = () => scanner.root.querySelector('a')!;

/** Draws the current QR code on the fake camera's canvas. */
function draw(pen: CanvasRenderingContext2D): void {
  pen.fillStyle = 'white';
  pen.fillRect(0, 0, 640, 480);
  pen.fillStyle = 'black';
  const bits = [...atob(held ? codes[held] : '')].flatMap((byte) =>
    [...byte.charCodeAt(0).toString(2).padStart(8, '0')].map(Number),
  );
  for (const [i, isDark] of bits.entries())
    if (isDark) pen.fillRect(120 + (i % 41) * 8, 80 + Math.floor(i / 41) * 8, 8, 8);
}

beforeEach(() => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 });
  const pen = canvas.getContext('2d')!;
  camera = canvas.captureStream();
  timer = setInterval(() => draw(pen), 50);
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(camera);
  open.mockReset().mockReturnValue(null);
  held = undefined;
  scanner = new WebCamScannerWindow();
  scanner.show();
});
afterEach(() => {
  scanner.destroy();
  clearInterval(timer);
  vi.restoreAllMocks();
});

const isFilming = () => camera.getTracks().some(({ readyState }) => readyState === 'live');

it('opens each scanned URL once, shows other text, and stops the camera on close', async () => {
  expect([link().textContent, link().hasAttribute('href')]).toEqual(['Waiting to scan QR code....', false]);
  for (const text of ['https://acme.example/m/1', 'see http://acme.example', 'https://acme.example/m/1'] as const) {
    held = text;
    await expect.poll(() => link().textContent, { timeout: 5000 }).toBe(text);
    expect(link().hasAttribute('href')).toBe(text.startsWith('http'));
  }
  expect(open.mock.calls).toEqual([['https://acme.example/m/1', '_blank', 'noopener']]);
  expect(isFilming()).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect([isFilming(), scanner.root.isConnected]).toEqual([false, false]);
});

it('closes on request and releases the camera, even while camera access is pending', async () => {
  vent.pub('trigger:close:modal:window');
  expect(scanner.root.isConnected).toBe(false);
  await expect.poll(isFilming).toBe(false);
});
