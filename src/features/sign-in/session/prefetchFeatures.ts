/**
 * Downloads the code of the main page into the HTTP cache while the user signs in. The build lists the files in the
 * page. Uses `fetch`, because a browser may remember a failed `import()` until the page is reloaded.
 */
export function prefetchFeatures(): void {
  const list = globalThis.document?.querySelector<HTMLMetaElement>('meta[name=signed-in-files]');
  for (const file of list?.content.split(' ') ?? [])
    fetch(file)
      .then((response) => response.blob())
      // the import after sign-in requests the file again, and reports a failure
      .catch(() => {});
}
