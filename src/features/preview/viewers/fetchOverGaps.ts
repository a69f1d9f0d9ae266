const { fetch } = globalThis;
/** Milliseconds. */
const repeatDelay = 1000;

async function untilReached(site: URL): Promise<void> {
  while (!(await fetch(site, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)))
    await new Promise((resolve) => setTimeout(resolve, repeatDelay));
}

/**
 * Waits for the connection if a file of this site can't be fetched without it. The renderer asks for a font or a picture's
 * decoder only once, and without the decoder a scanned page would stay white.
 */
export const fetchOverGaps: typeof fetch = (file, options) =>
  fetch(file, options).catch(async () => {
    await untilReached(new URL('/', `${file}`));
    return fetch(file, options);
  });
