import type { Orientation, Size } from './strokes';

export type PictureKind = 'signature' | 'initials';

export interface Layout extends Size {
  orientation: Orientation;
}

export const defaultCanvasSize: Record<PictureKind, Size> = {
  signature: { width: 450, height: 150 },
  initials: { width: 150, height: 150 },
};

/** The pixels of the viewport that stay free around a full-screen canvas. */
const buffer = 58;
/** The largest picture that the service accepts. */
const [longSide, shortSide] = [700, 200];

/** A full-screen drawing always runs along the long side of the device. */
export function fullScreenLayout(kind: PictureKind, viewport: Size): Layout {
  const [width, height] = [viewport.width - buffer, viewport.height - buffer];
  const orientation = width > height ? 'landscape' : 'portrait';
  if (kind === 'initials') return { orientation, ...defaultCanvasSize.initials };
  const [maxWidth, maxHeight] = orientation === 'landscape' ? [longSide, shortSide] : [shortSide, longSide];
  return { orientation, width: Math.min(width, maxWidth), height: Math.min(height, maxHeight) };
}
