import { setting } from '#app/settings';
import { loadScript } from '#base/loadScript';

declare module '#app/settings' {
  interface Settings {
    /** Address of the web analytics script. The build must allow scripts from its origin. */
    ANALYTICS_SCRIPT?: string;
    /** Under which name the analytics service keeps what this page reports. */
    ANALYTICS_PROPERTY?: string;
  }
}

type Report = { type: 'pageview' } | { type: 'event'; category: string; action: string; label: string | undefined };

/** Where the script finds what happened before it was loaded, and what happens from then on. */
const page = globalThis as { analyticsReports?: object[] };

/** Tells the deployment's web analytics service, if it has one. */
export function reportUse(report: Report): void {
  const address = setting('ANALYTICS_SCRIPT');
  if (!address) return;
  const isFirst = page.analyticsReports === undefined;
  page.analyticsReports ??= [];
  page.analyticsReports.push({ property: setting('ANALYTICS_PROPERTY'), ...report });
  if (isFirst) void loadScript(address);
}
