import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { isSeparate } from '#app/preferences/preferences';
import { type AdministratorRecord, administration } from '#service/portal/administration';
import type { ResponseStatus } from '#service/transport/answer';
import { ask } from '#service/transport/ask';
import { userExtensions } from '#service/user/userExtensions';
import { userSettings } from '#service/user/userSettings';
import { BaseController } from '#view/BaseController';
import { loadFailure } from '#view/onRefusal';
import type { MainPageLauncher } from './MainPageLauncher';

declare module '#app/preferences/preferences' {
  interface Preferences {
    isAdminUser?: boolean;
    /** The user has signed in before, on any device. */
    hasLogin?: boolean;
  }
}

/** Once a session exists, loads the user's settings and the features, and opens the main page. */
export class AfterLogin extends BaseController {
  private launcher: MainPageLauncher | undefined;

  protected override onDestroy(): void {
    this.launcher?.destroy();
  }

  /** Returns the reason if the main page can't open. `hasKey`: the user signed in with the key of an earlier visit. */
  async start(hasKey: boolean): Promise<ResponseStatus | undefined> {
    const [user, problem] = await Promise.all([
      ask(userSettings.getUserSettings),
      this.loadFeatures().catch(loadFailure),
      this.loadPortalSettings(),
      this.loadRights(hasKey),
    ]);
    if (user.responseStatus) return user.responseStatus;
    if (problem) return problem;
    await this.launcher!.open(user);
    return undefined;
  }

  /** The launcher is in the features' script, so that the sign-in page doesn't load it. */
  private async loadFeatures(): Promise<undefined> {
    await App.startFeatures();
    const { MainPageLauncher } = await import('./MainPageLauncher');
    this.launcher ??= new MainPageLauncher();
  }

  /** Repeats a failed request, at once and then each minute: without the settings most modules and folders are missing. */
  private async loadPortalSettings(): Promise<void> {
    if ((await loadPortalSettings()) || (await loadPortalSettings())) return;
    const timer = setInterval(async () => (await loadPortalSettings()) && clearInterval(timer), 60_000);
    this.stops.push(() => clearInterval(timer));
  }

  /** Checks for admin rights. A user with a key is checked only if already an admin, to get a new admin session. */
  private async loadRights(hasKey: boolean): Promise<void> {
    if (App.mode === 'mobile' || App.platformInfo.isMobile) {
      App.isAdmin = false;
      App.setPref({ isAdminUser: false, hasLogin: false });
      return;
    }
    // An administrator's cookie is the whole browser's. A window that was opened with a session would take it from the tabs.
    const mayAdminister = !isSeparate() && (!hasKey || App.getPref().isAdminUser === true);
    await Promise.all([mayAdminister && checkAdministrator(), !hasKey && noteLogin()]);
  }
}

const loadPortalSettings = () =>
  new Promise<boolean>((done) => Service.syncSettings(({ responseStatus }) => done(!responseStatus)));

async function checkAdministrator(): Promise<void> {
  const { penGuid = '' } = App.getPref();
  const answer = await ask<AdministratorRecord>((answered) =>
    administration.authenticateServiceAdminUser(penGuid, answered),
  );
  const isAdminUser = !answer.responseStatus && Boolean(answer.userName);
  App.isAdmin = isAdminUser && { sessionId: answer.sessionId };
  App.setPref({ isAdminUser });
}

/** Records the sign-in on the account, so that a first sign-in can be detected. */
async function noteLogin(): Promise<void> {
  const answer = await ask(userExtensions.getUserExtensions);
  if (answer.responseStatus) return;
  const hasLogin = answer.extensions?.some(({ name }) => name === 'has-login');
  App.setPref({ hasLogin: hasLogin === true });
  if (!hasLogin) userExtensions.setSingleUserExtensions({ name: 'has-login', value: true });
}
