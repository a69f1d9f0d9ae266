import { setting } from '#app/settings';

export type StorePlatform = 'ios' | 'android' | 'windows';

/** One branded build of the phone app. */
export interface StoreApp {
  code: string;
  title: string;
  author: string;
  /** A file name in `/images/brands/`. */
  icon?: string;
  androidId?: string;
  iOSId?: string;
}

declare module '#app/settings' {
  interface Settings {
    /** The builds that the store banner may offer. Without any there is no banner. */
    STORE_APPS?: StoreApp[];
    /** The origin of each store. */
    STORE_URLS?: Partial<Record<StorePlatform, string>>;
  }
}

const appleIcons = ['apple-touch-icon-precomposed', 'apple-touch-icon'];

/** For each store: the meta element with the app's id, the page's icon links in order of preference, and the path. */
export const stores = {
  ios: {
    meta: 'apple-itunes-app',
    icons: appleIcons,
    path: (id: string, region: string) => `/${region}/app/id${id}`,
  },
  android: {
    meta: 'google-play-app',
    icons: ['android-touch-icon', ...appleIcons],
    path: (id: string) => `/store/apps/details?id=${id}`,
  },
  windows: {
    meta: 'msApplication-ID',
    icons: ['windows-touch-icon', ...appleIcons],
    path: (id: string) => `/s?appid=${id}`,
  },
};

export function detectPlatform(userAgent = navigator.userAgent): StorePlatform | undefined {
  // Windows Phone's user agent also names Android and the iPhone.
  if (/Windows (Phone|Mobile)/i.test(userAgent)) return 'windows';
  if (/iPhone|iPad|iPod/.test(userAgent)) return 'ios';
  return /Android/.test(userAgent) ? 'android' : undefined;
}

/** The store page of the app that the page's meta element names; undefined if it names none. */
export function storeLink(platform: StorePlatform, region: string): string | undefined {
  const { meta, path } = stores[platform];
  const content = document.querySelector<HTMLMetaElement>(`meta[name="${meta}"]`)?.content;
  const appId = platform === 'windows' ? content : content?.match(/app-id=([^\s,]+)/)?.[1];
  const origin = setting('STORE_URLS')?.[platform];
  return appId && origin ? origin + path(encodeURIComponent(appId), encodeURIComponent(region)) : undefined;
}

export const pageIcon = (platform: StorePlatform): string | undefined =>
  stores[platform].icons
    .map((rel) => document.querySelector<HTMLLinkElement>(`link[rel="${rel}"]`)?.href)
    .find(Boolean);
