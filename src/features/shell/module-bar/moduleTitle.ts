import { ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';

/** The localized title for a module letter, or undefined for an unknown letter. */
export function moduleTitle(module: string | null | undefined): string | undefined {
  const name = Object.entries(ModuleNames).find(([, letter]) => letter === module)?.[0];
  return name && lookUp(Locale.SmartDashboard, name.toUpperCase());
}
