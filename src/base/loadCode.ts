/** The files under way or loaded, by URL. One that has failed is downloaded again the next time. */
const files = new Map<string, Promise<void>>();

/** Puts a script into the HTTP cache, or a style sheet into the page. */
async function download(url: string): Promise<void> {
  const name = CSS.escape(url);
  // the page's own scripts, and the styles that it already has
  if (document.querySelector(`[src="${name}"], [href="${name}"]`)) return;
  if (!url.endsWith('.css')) {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`${url}: ${response.status}`);
    await response.blob();
    return;
  }
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: url });
  await new Promise((onload, onerror) => {
    document.head.append(Object.assign(link, { onload, onerror }));
  }).catch(() => {
    link.remove();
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
