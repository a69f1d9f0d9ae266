import { setting } from '#app/settings';
import { loadScript } from '#base/loadScript';

declare module '#app/settings' {
  interface Settings {
    /** URL of the web analytics script. The build must allow scripts from its origin. */
    ANALYTICS_SCRIPT?: string;
    /** The property id under which the analytics service records this page's reports. */
    ANALYTICS_PROPERTY?: string;
  }
}

type Report = { type: 'pageview' } | { type: 'event'; category: string; action: string; label: string | undefined };

/** Global queue of reports, which the analytics script reads once it has loaded. */
const page = globalThis as { analyticsReports?: object[] };

/** Queues a report for the web analytics service. Does nothing if none is configured. */
export function reportUse(report: Report): void {
  const address = setting('ANALYTICS_SCRIPT');
  if (!address) return;
  const isFirst = page.analyticsReports === undefined;
  page.analyticsReports ??= [];
  page.analyticsReports.push({ property: setting('ANALYTICS_PROPERTY'), ...report });
  if (isFirst) void loadScript(address);
}
