import { App } from '#app/App';
import '#app/Globals';

/** Whether the large menu serves the ticked rows of the folder on screen, and not the small bar above the list. */
export const hasLargeMenu = (supportDesktopPopupMenu = false, desktopDisableSupportFolders: string[] = []): boolean =>
  supportDesktopPopupMenu && !desktopDisableSupportFolders.includes(App.Globals.route?.folder ?? '');
