import { App } from '#app/App';
import type { ThemeRecord } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { isSettingTrue, promote } from './themeRecord';

declare module '#app/App' {
  interface Application {
    themeController?: ThemeController;
    /** While true, a portal's theme is not applied when its settings arrive. */
    disableTheme?: boolean;
  }
}

declare module '#app/settings' {
  interface Settings {
    /** The codes of portals that never get a theme. */
    THEME_IGNORED_PORTALS?: string[];
    /** The font folder and the loading image of the built-in themes. */
    THEME_FONT_PATH?: string;
    THEME_LOADING_IMAGE?: string;
  }
}

const styleId = 'custom-theme-css';
/** In milliseconds. How long the page may stay invisible while the style sheet's code loads. */
const longestWait = 1000;

const portalCode = () => App.getPref().penCode?.toLowerCase() ?? '';
const isIgnored = (code: string) => setting('THEME_IGNORED_PORTALS')?.some((one) => one.toLowerCase() === code);

/** Decides which `theme` record applies, and keeps its style element in the document. */
export class ThemeController {
  /** The letters of the modules whose buttons the theme hides. */
  hiddenModules: readonly string[] = [];
  /** The record in force, or the one that is waiting for the style sheet's code. */
  private current: { theme: ThemeRecord; portal: string; isPublic: boolean } | undefined;

  /** With `isLive` off, a built-in theme is used instead of the portal's. */
  constructor({ isLive = true } = {}) {
    if (/disabletheme/i.test(App.platformInfo.queryString)) return;
    if (!isLive) {
      void this.useBuiltInTheme();
      return;
    }
    // The first event carries a stored copy where there is one. Only the other two announce the fresh response.
    vent.on('get:application:settings:complete', this.onGetApplicationSettings, this);
    vent.on('servicesettings', () => this.onGetApplicationSettings(Service.getData('settings')), this);
    vent.on('servicepublicsettings', () => this.onGetApplicationSettings(Service.getData('public_settings')), this);
  }

  /** The style element stays, so that the page keeps its look until it is replaced. */
  destroy(): void {
    vent.destroy(this);
    this.current = undefined;
  }

  onGetApplicationSettings(settings: { theme?: ThemeRecord } | false | null): void {
    if (this.current && this.current.portal !== portalCode()) this.removeTheme();
    if (!settings || App.disableTheme) return;
    const { theme } = settings;
    if (!theme || typeof theme !== 'object') return;
    const isPublic = settings === Service.getData('public_settings');
    // Both requests may be under way at once. The signed-in settings win, whichever is answered last.
    if (isPublic && this.current?.isPublic === false && Service.getData('settings')) return;
    void this.enableTheming(theme, isPublic);
  }

  private async useBuiltInTheme(): Promise<void> {
    const { builtInThemes } = await import('./themes');
    const themes = builtInThemes(setting('THEME_FONT_PATH'), setting('THEME_LOADING_IMAGE'));
    const { isConsumerMode } = App.portalPermissionsManager;
    await this.enableTheming(isConsumerMode ? themes.TrackleafPortalTheme : themes.CustomerTheme_Pro, false);
  }

  private async enableTheming(record: ThemeRecord, isPublic: boolean): Promise<void> {
    const theme = promote(record);
    const portal = portalCode();
    if (!theme || isIgnored(portal)) return;
    if (isSettingTrue(theme.ConsumerMode) && !App.portalPermissionsManager.isConsumerMode) return;
    this.current = { theme, portal, isPublic };

    const showPage = document.getElementById(styleId) ? undefined : hidePage();
    // If the code fails to load, the page stays usable without a theme, and the next record tries again.
    const builder = await import('./style-sheet/buildTheme').catch(() => undefined);
    if (builder && this.current?.theme === theme) {
      const { styleText, hiddenModules } = builder.buildTheme(theme);
      writeStyle(styleText);
      setBodyClasses(theme);
      this.hideModules(hiddenModules);
    }
    showPage?.();
  }

  private removeTheme(): void {
    this.current = undefined;
    document.getElementById(styleId)?.remove();
    setBodyClasses(undefined);
    this.hideModules([]);
  }

  private hideModules(letters: readonly string[]): void {
    this.hiddenModules = letters;
    vent.pub('smart:dashboard:tile:change');
  }
}

/** Keeps the default colours from flashing. Opacity, unlike visibility, lets the sign-in form take the focus meanwhile. */
function hidePage(): () => void {
  const hiding = document.getElementById('secmsg')?.animate({ opacity: [0, 0] }, longestWait);
  return () => hiding?.finish();
}

function writeStyle(text: string): void {
  const previous = document.getElementById(styleId);
  if (previous?.textContent === text) return;
  previous?.remove();
  document.head.append(
    Object.assign(document.createElement('style'), { id: styleId, type: 'text/css', textContent: text }),
  );
}

function setBodyClasses(theme: ThemeRecord | undefined): void {
  const { classList } = document.body;
  classList.remove('themed', 'onoffswitch-default', 'onoffswitch-ios');
  if (theme)
    classList.add('themed', theme.TrackleafSwitchStyle === 'default' ? 'onoffswitch-default' : 'onoffswitch-ios');
}
