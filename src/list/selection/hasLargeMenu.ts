import { App } from '#app/App';

/** Whether the current folder uses the desktop selection menu instead of the selection bar. */
export const hasLargeMenu = (supportDesktopPopupMenu = false, desktopDisableSupportFolders: string[] = []): boolean =>
  supportDesktopPopupMenu && !desktopDisableSupportFolders.includes(App.Globals.route?.folder ?? '');
