type Decode = (video: HTMLVideoElement) => Promise<string | undefined>;

/** The `BarcodeDetector` API, which only some browsers provide. */
interface NativeDetector {
  new (options: { formats: string[] }): { detect(video: HTMLVideoElement): Promise<Array<{ rawValue: string }>> };
  getSupportedFormats(): Promise<string[]>;
}

/** Milliseconds between decoding attempts. */
const scanInterval = 200;

/**
 * Streams the camera into `video` and calls `onText` for each QR code detected, until `signal` aborts. Only logs a
 * warning if there is no camera or access is denied.
 */
export async function readQrCodes(
  video: HTMLVideoElement,
  onText: (text: string) => void,
  signal: AbortSignal,
): Promise<void> {
  try {
    const camera = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
    const stop = () => {
      for (const track of camera.getTracks()) track.stop();
    };
    // the scanner may have closed during the permission prompt
    if (signal.aborted) return stop();
    signal.addEventListener('abort', stop);
    video.srcObject = camera;
    await video.play();
    const decode = await decoder();
    while (!signal.aborted) {
      const text = await decode(video).catch(() => undefined);
      if (text && !signal.aborted) onText(text);
      await new Promise((next) => setTimeout(next, scanInterval));
    }
  } catch (error) {
    if (!signal.aborted) console.warn('No codes can be read:', error);
  }
}

async function decoder(): Promise<Decode> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: NativeDetector };
  const formats = await BarcodeDetector?.getSupportedFormats();
  if (BarcodeDetector && formats?.includes('qr_code')) {
    const detector = new BarcodeDetector({ formats: ['qr_code'] });
    return async (video) => (await detector.detect(video))[0]?.rawValue;
  }
  const { default: jsQR } = await import('jsqr');
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  return async (video) => {
    const [width, height] = [video.videoWidth, video.videoHeight];
    Object.assign(canvas, { width, height });
    context.drawImage(video, 0, 0);
    return jsQR(context.getImageData(0, 0, width, height).data, width, height)?.data;
  };
}
