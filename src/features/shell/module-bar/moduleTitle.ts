import { ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';

/** What users call a module, by its letter; nothing for a letter that stands for none. */
export function moduleTitle(module: string | null | undefined): string | undefined {
  const name = Object.entries(ModuleNames).find(([, letter]) => letter === module)?.[0];
  return name && lookUp(Locale.SmartDashboard, name.toUpperCase());
}
