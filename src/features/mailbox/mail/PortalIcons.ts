import { store } from '#app/store';
import { isOwnCode, type MailListRow } from './mailRow';
import { getPortalHash, getPortalIcon, getPortalIconList, getPortalList } from './portalLookups';
import { changeRow, ownPortal, storedRows } from './storedRows';

/** Milliseconds that the lookups wait, so that they don't compete with the rows' own requests. */
const lookupDelay = 500;

export const ownIcon = (): string | undefined => store.getState().portal.penIcon;

/** The icon of the portal that a row names, as far as it is known. The user's own needs an item that can be looked up. */
export function penIconOf({ type, portalCode, serviceGuid }: MailListRow): string | undefined {
  const code = portalCode || (serviceGuid && getPortalHash(serviceGuid));
  if (!code) return undefined;
  if (isOwnCode(code, ownPortal())) return type === 'secure-portal' ? ownIcon() : undefined;
  return getPortalIcon(code) || undefined;
}

/** Fetches the icons of other portals, and gives them to the listed rows. */
export class PortalIcons {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private isDestroyed = false;

  fetchSoon(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.fetch(), lookupDelay);
  }

  destroy(): void {
    this.isDestroyed = true;
    clearTimeout(this.timer);
  }

  private async fetch(): Promise<void> {
    const waiting = () => storedRows().filter((row) => !row.penIcon && !isOwnCode(row.portalCode, ownPortal()));
    const codes = waiting().flatMap(({ portalCode }) => portalCode || []);
    const guids = waiting().flatMap(({ portalCode, serviceGuid }) => (!portalCode && serviceGuid) || []);
    await Promise.all([getPortalIconList(codes), getPortalList(guids)]);
    if (!this.isDestroyed) for (const row of waiting()) changeRow(row.guid, { penIcon: penIconOf(row) });
  }
}
