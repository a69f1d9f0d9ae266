import { vent } from './bus';

declare module './bus' {
  interface AppEvents {
    /** A file of this page's version is no longer on the server: the site has been updated since the page was loaded. */
    'page:outdated': [];
  }
}

/** The error of a file that the server no longer has. The user has been told. */
export class OutdatedPageError extends Error {}

async function fetchWhole(url: string): Promise<Response> {
  const response = await fetch(url);
  await response.blob();
  return response;
}

/** Puts a file of the build into the HTTP cache. */
export async function fetchFile(url: string): Promise<void> {
  const { ok, status } = await fetchWhole(url).catch((error) => {
    vent.pub('assign:offline:status');
    throw error;
  });
  if (status === 404) {
    vent.pub('page:outdated');
    throw new OutdatedPageError(`${url} is missing`);
  }
  if (!ok) throw new Error(`${url}: ${status}`);
}

/** The files under way or loaded, by URL. One that has failed is downloaded again the next time. */
const files = new Map<string, Promise<void>>();

/** Puts a script into the HTTP cache, or a style sheet into the page. */
async function download(url: string): Promise<void> {
  const name = CSS.escape(url);
  // the page's own scripts, and the styles that it already has
  if (document.querySelector(`[src="${name}"], [href="${name}"]`)) return;
  if (!url.endsWith('.css')) return fetchFile(url);
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: url });
  await new Promise((onload, onerror) => {
    document.head.append(Object.assign(link, { onload, onerror }));
  }).catch(async () => {
    link.remove();
    // the element does not tell why
    await fetchFile(url);
    throw new Error(`${url} could not be loaded`);
  });
}

/**
 * Runs an `import()` once all of its files have arrived. The build puts it around each one, because a browser remembers a
 * failed import until the page is reloaded: after a moment without a connection, the feature could not be opened any more.
 */
export async function loadCode<T>(importCode: () => Promise<T>, names: readonly string[] = []): Promise<T> {
  await Promise.all(
    names.map((name) => {
      const url = `/${name}`;
      const file = files.get(url) ?? download(url);
      files.set(url, file);
      return file.catch((error) => {
        files.delete(url);
        throw error;
      });
    }),
  );
  return importCode();
}
