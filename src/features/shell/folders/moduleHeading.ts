import type { ModuleLetter } from '#app/routing/route';
import { Locale, type Texts } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';

const ModuleKeysById: Record<ModuleLetter, keyof Texts['ModuleActionBar']> = {
  m: 'SECURE_MESSAGES',
  n: 'TIMELINE',
  c: 'ECAMPAIGN',
  f: 'SECURE_FILES',
  p: 'CONTACTS',
  d: 'ESIGNATURES',
  s: 'SETTINGS',
  a: 'APPLICATIONS',
  o: 'OUTLOOK',
  oc: 'OUTLOOKCALENDAR',
  od: 'OUTLOOKDRIVE',
  sp: 'SHAREPOINT',
  g: 'GOOGLE',
  gc: 'GOOGLECALENDAR',
  gd: 'GOOGLEDRIVE',
  admin: 'ADMIN',
};

/** The heading of the folder panel. It can be longer than the name on the module bar and the back button. */
export function moduleHeading(module: string | null | undefined): string | undefined {
  const key = lookUp(ModuleKeysById, module ?? '');
  return key && Locale.ModuleActionBar[key];
}
