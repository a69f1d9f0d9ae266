import { Service } from '#app/portal/Service';
import { webAddress } from '#base/webAddress';

export interface HelpEntry {
  label: string;
  link: string | undefined;
  callback: (() => void) | undefined;
}

interface HelpActions {
  onAbout(): void;
  onContactAdmin(): void;
}

const helpAddress = (link = '') => (/^(mailto|tel):/i.test(link) ? link : webAddress(link));

/** The enabled entries of the portal's help menu, in the portal's order. */
export function GetMenuItems({ onAbout, onContactAdmin }: HelpActions): HelpEntry[] {
  const terms = Service.getData('settings', 'terms');
  const callbacks = new Map([
    ['aboutItem', onAbout],
    ['contactAdminItem', onContactAdmin],
  ]);
  return Object.entries(Service.getData('settings', 'menu') ?? {}).flatMap(([key, item]) => {
    if (!item?.enabled) return [];
    const fallback = key === 'policiesItem' && terms?.enabled ? helpAddress(terms.termsLink) : undefined;
    const link = helpAddress(item.link) ?? fallback;
    const callback = callbacks.get(key);
    return link || callback || key === 'help' ? [{ label: item.label ?? '', link, callback }] : [];
  });
}
