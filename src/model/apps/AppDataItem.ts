import type { ResultPage } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';

/** An app for another platform. */
export interface AppItem {
  /** The member of the portal's `universalAccess` setting that holds its switch and download address. */
  key: string;
  name: string;
  description: string;
  /** The platforms, as display text. */
  subject: string;
  /** Any of "Windows", "Mac", "Linux", "Android", "iOS" and "Mobile". */
  tags: string[];
  /** The icon's name, without "icon-". */
  type: string;
  /** Only for an app that has a page of its own. */
  guid?: string;
}

/** A page of the user's settings or of the administrator's area. */
export interface PageItem {
  /** The page's id in routes. */
  guid: string;
  name: string;
  description: string;
  /** The icon's name, without "icon-". */
  icon: string;
  tooltipInfo?: { TITLE?: string; TEXT: string; POWEREDBY?: string };
  disabled?: boolean;
}

/** A row of the lists that the client provides itself, without the service. */
export type AppDataItem = AppItem | PageItem;

declare module '#base/bus' {
  interface AppEvents {
    // Each request is answered inside the publish, with all rows on one page.
    'api:search:apps': [request?: ListRequestParams];
    'api:search:apps:complete': [page: ResultPage<AppItem>, request?: ListRequestParams];
    'api:search:user:settings': [request?: ListRequestParams];
    'api:search:user:settings:complete': [page: ResultPage<PageItem>, request?: ListRequestParams];
    'api:search:portal:admin:settings': [request?: ListRequestParams];
    'api:search:portal:admin:settings:complete': [page: ResultPage<PageItem>, request?: ListRequestParams];
  }
}
