import { type ModuleLetter, ModuleNames } from '#app/routing/route';
import { lookUp } from '#locale/lookUp';

/** What the bar above a list offers for the list. */
export type BarControl = 'labels' | 'select all' | 'refresh' | 'search';

const { Outlook, Google } = ModuleNames;

/** By module; all others have every control. */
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
  [ModuleNames.SharePoint]: ['select all', 'refresh', 'search'],
};

interface Surroundings {
  /** The accounts to which the user is connected, by their modules. */
  connected: readonly ModuleLetter[];
  isLabelsEnabled: boolean;
}

export function barControls(module: ModuleLetter, { connected, isLabelsEnabled }: Surroundings): readonly BarControl[] {
  if ((module === Outlook || module === Google) && !connected.includes(module)) return [];
  return (
    lookUp(controls, module) ?? [...(isLabelsEnabled ? (['labels'] as const) : []), 'select all', 'refresh', 'search']
  );
}
