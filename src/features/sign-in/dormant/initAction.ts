import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { isRegularWeb } from '#app/launch/servicecode';
import { Portal } from '#app/platform/Portal';
import { Service } from '#app/portal/Service';
import { ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { firstRoute } from '../session/firstRoute';

declare module '#base/bus' {
  interface AppEvents {
    /** The page's URL names a message to open. No subscriber: the first route reads the URL itself. */
    'querystring:messageguid': [guid: string];
  }
}

/** Carries out, on an open main page, what a host page or link asked for at launch. Use one for each page load. */
export class LaunchActions {
  private initLaunch = false;
  private afterLaunch = false;

  /**
   * Calls back with whether an item was opened. `expiredCallback` repeats a request after a new sign-in; the user then
   * stays where they are, unless an action is pending.
   */
  initAction(callback?: (hasOpened: boolean) => void, expiredCallback?: () => void): void {
    const { action } = App.getPref();
    // before `firstRoute`, which consumes the message guid
    this.launchQueryString();
    this.afterLaunchQueryString();
    const route = firstRoute();

    let hasOpened = false;
    if (action === 'close') Portal.close();
    else if (route && (action || !expiredCallback)) {
      if (route.guid && isPinProtected()) openMessage(route.guid);
      else App.setRoute(route);
      hasOpened = true;
    } else if (!expiredCallback) openMessage();
    callback?.(hasOpened);
    expiredCallback?.();
  }

  private launchQueryString(): void {
    if (this.initLaunch || !isRegularWeb()) return;
    this.initLaunch = true;
    QueryString.launch();
  }

  private afterLaunchQueryString(): void {
    if (this.afterLaunch || !isRegularWeb() || !Service.getData('usersettings')) return;
    this.afterLaunch = true;
    loginLaunch();
  }
}

/** Such a message must be unlocked before it can be answered. */
const isPinProtected = () => QueryString.has('fyeo') && QueryString.get('fyeo') !== 'false';

function loginLaunch(): void {
  const guid = QueryString.get('mg');
  if (guid) vent.pub('querystring:messageguid', guid);
}

/** Opens a message, or the mailbox without a guid. The message view itself opens a requested preview. */
function openMessage(guid = ''): void {
  const route: RouteRecord = { module: ModuleNames.Messages, action: guid && ModuleAction.View, guid };
  App.setRoute(route);
}

/** Drops the pending launch action and loads the preferred language. Open screens re-render by themselves. */
export function reloadLanguage(callback?: () => void): void {
  App.setPref({ action: false, messageId: false });
  App.languageChoice(callback);
}
