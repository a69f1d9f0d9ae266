import type { UserSettings } from '../portal/portalSettings';

/** Portals write the level in any letter case. Of a user who isn't known yet, neither is true. */
const isOfLevel = (level: string) => (user?: UserSettings) => user?.userGroup?.type?.toLowerCase() === level;

export const isGuest = isOfLevel('guest');
export const isProfessional = isOfLevel('professional');
