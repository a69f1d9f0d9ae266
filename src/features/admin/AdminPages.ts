import { App } from '#app/App';
import { guidConstants, ModuleNames } from '#app/routing/route';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { AdminAddUsers } from './add-users/AdminAddUsers';
import { PortalAdminController } from './console/PortalAdminController';
import { AdminFirstLoginPage } from './dashboard/AdminFirstLoginPage';
import './AdminPages.css';

/** Shows the administrator page that the route names: the dashboard, Add Users, or a view of the console. */
export class AdminPages implements ItemScreen {
  private page: ItemScreen | undefined;

  constructor(
    private readonly root: HTMLElement,
    options: ItemOptions,
  ) {
    root.classList.add('AdminPages');
    this.reload(options);
  }

  reload({ route }: ItemOptions): void {
    const { DASHBOARD, ADD_USERS } = guidConstants[ModuleNames.Admin];
    const guid = route.guid || DASHBOARD;
    if (guid === DASHBOARD) this.replace(() => new AdminFirstLoginPage(this.root, !App.getPref().hasLogin));
    else if (guid === ADD_USERS) this.replace(() => new AdminAddUsers(this.root));
    else if (this.page instanceof PortalAdminController) this.page.showView(guid);
    else this.replace(() => new PortalAdminController(this.root, guid));
  }

  destroy(): void {
    this.page?.destroy();
  }

  private replace(create: () => ItemScreen): void {
    this.page?.destroy();
    this.page = create();
  }
}
