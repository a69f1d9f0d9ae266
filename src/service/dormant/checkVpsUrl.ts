import { App } from '#app/App';

/** For a page that the portal's own server hosts: derives the API's URL from the page's, and stores it. */
export function checkVpsUrl({ host, pathname }: Pick<Location, 'host' | 'pathname'> = location): void {
  const [, portalCode] = pathname.split('/');
  if (portalCode) App.setPref({ apiUrl: `https://${host}/${portalCode}` });
}
