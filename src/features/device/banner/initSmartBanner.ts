import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { SmartBanner } from './SmartBanner';
import { stores } from './stores';

/** Offers the phone app that the portal's settings name, if it is in `STORE_APPS`. Returns a function that undoes it. */
export function initSmartBanner(): () => void {
  const { android, iOS } = Service.getData('settings', 'universalAccess') ?? {};
  const metas = [
    { name: stores.android.meta, ...android },
    { name: stores.ios.meta, ...iOS },
  ]
    .filter(({ enabled, appId }) => enabled && appId)
    .map(({ name, appId }) => Object.assign(document.createElement('meta'), { name, content: `app-id=${appId}` }));
  document.head.append(...metas);

  const brand = checkAppVersion(iOS?.appId) ?? checkAppVersion(android?.appId);
  const banner = brand ? new SmartBanner({ ua: brand }) : undefined;
  return () => {
    banner?.destroy();
    for (const meta of metas) meta.remove();
  };
}

/** The brand code of a store's app id. */
function checkAppVersion(appId: string | undefined): string | undefined {
  if (!appId) return undefined;
  return setting('STORE_APPS')?.find(({ androidId, iOSId }) => appId === androidId || appId === iOSId)?.code;
}
