const { fetch } = globalThis;
/** Milliseconds. */
const repeatDelay = 1000;

/** Resolves with nothing if the site can't be reached, or only its gateway. */
async function tryToFetch(...request: Parameters<typeof fetch>): Promise<Response | undefined> {
  const response = await fetch(...request).catch(() => undefined);
  return response && response.status < 500 ? response : undefined;
}

/**
 * Waits for the connection if a file of this site can't be fetched without it. The renderer asks for a font or a picture's
 * decoder only once, and without the decoder a scanned page would stay white.
 */
export const fetchOverGaps: typeof fetch = async (file, options) => {
  const response = await tryToFetch(file, options);
  if (response) return response;
  while (!(await tryToFetch(new URL('/', `${file}`), { method: 'HEAD', cache: 'no-store' })))
    await new Promise((resolve) => setTimeout(resolve, repeatDelay));
  return fetch(file, options);
};
