import type { UserSettings } from '../portal/portalSettings';

/** Case-insensitive, because portals differ. Both checks are false until the user is loaded. */
const isOfLevel = (level: string) => (user?: UserSettings) => user?.userGroup?.type?.toLowerCase() === level;

export const isGuest = isOfLevel('guest');
export const isProfessional = isOfLevel('professional');
