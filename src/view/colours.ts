let pixel: CanvasRenderingContext2D | undefined;
/** The results, since reading a pixel is slow for each cell of a large table. */
const known = new Map<string, number[]>();

/** Paints `colour` over the opaque `background` and reads the result, which works for every colour syntax. */
function channels(colour: string, background: string): number[] {
  const pair = `${colour} on ${background}`;
  const found = known.get(pair);
  if (found) return found;
  pixel ??= Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d', {
    willReadFrequently: true,
  })!;
  for (const layer of [background, colour]) {
    pixel.fillStyle = layer;
    pixel.fillRect(0, 0, 1, 1);
  }
  const result = [...pixel.getImageData(0, 0, 1, 1).data.subarray(0, 3)];
  known.set(pair, result);
  return result;
}

function luminance(colour: string, background: string): number {
  const linear = (share: number) => (share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4);
  const [red = 0, green = 0, blue = 0] = channels(colour, background).map((channel) => linear(channel / 255));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The opaque colour that `colour` gives on `background`. */
export const flatten = (colour: string, background: string): string => `rgb(${channels(colour, background).join(' ')})`;

/** The WCAG contrast ratio, from 1 to 21. `background` must be opaque. */
function contrast(colour: string, background: string): number {
  const [front, back] = [luminance(colour, background) + 0.05, luminance(background, background) + 0.05];
  return Math.max(front / back, back / front);
}

/** How far apart the channels of two colours are at most, from 0 to 255. `background` must be opaque. */
export function distance(colour: string, background: string): number {
  const behind = channels(background, background);
  return Math.max(...channels(colour, background).map((channel, index) => Math.abs(channel - behind[index]!)));
}

/** The contrast that text needs, and the one at which icons and borders can be seen. */
const leastContrast = { text: 4.5, shape: 3 };
type Use = keyof typeof leastContrast;

export const isReadable = (colour: string, background: string, use: Use = 'text'): boolean =>
  contrast(colour, background) >= leastContrast[use];

/** `base` with `percent` of `colour` mixed in. */
export const mix = (colour: string, percent: number, base = 'transparent'): string =>
  `color-mix(in srgb, ${colour} ${percent}%, ${base})`;

/** One of the application's own design tokens. A theme sets its tokens from `body` down, so the root keeps ours. */
export const ownToken = (name: string): string => getComputedStyle(document.documentElement).getPropertyValue(name);

export const isDark = (background: string): boolean =>
  contrast('white', background) > contrast(ownToken('--ink'), background);

/** `colour` if it can be read on `background`, else our own ink or white. */
export function readable(colour: string, background: string, use?: Use): string {
  if (isReadable(colour, background, use)) return colour;
  return isDark(background) ? 'white' : ownToken('--ink');
}
