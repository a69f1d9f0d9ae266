import { type ModuleLetter, ModuleNames, mailboxOf } from '#app/routing/route';
import { lookUp } from '#locale/lookUp';

export type BarControl = 'labels' | 'select all' | 'refresh' | 'search';

/** Modules not listed here get every control. */
const controls: { [M in ModuleLetter]?: readonly BarControl[] } = {
  [ModuleNames.Admin]: [],
  [ModuleNames.Settings]: [],
  [ModuleNames.Apps]: [],
  [ModuleNames.Timeline]: ['refresh'],
  [ModuleNames.OutlookCalendar]: ['refresh'],
  [ModuleNames.GoogleCalendar]: ['refresh'],
  [ModuleNames.OutlookDrive]: ['refresh'],
  [ModuleNames.Campaigns]: ['refresh', 'search'],
  [ModuleNames.Files]: ['refresh', 'search'],
  [ModuleNames.ESignatures]: ['refresh', 'search'],
  [ModuleNames.Contacts]: ['select all', 'refresh'],
  [ModuleNames.SharePoint]: ['refresh', 'search'],
};

interface Surroundings {
  /** The module letters of the user's connected mail accounts. */
  connected: readonly ModuleLetter[];
  isLabelsEnabled: boolean;
}

export function barControls(module: ModuleLetter, { connected, isLabelsEnabled }: Surroundings): readonly BarControl[] {
  if (mailboxOf({ module }) && !connected.includes(module)) return [];
  return (
    lookUp(controls, module) ?? [...(isLabelsEnabled ? (['labels'] as const) : []), 'select all', 'refresh', 'search']
  );
}
