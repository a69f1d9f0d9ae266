import { vent } from '#base/bus';
import type { ItemOptions, ItemScreen } from '#view/modules';
import type { Presenter } from '#view/Presenter';
import { AddInPage } from './AddInPage';
import { AppsHelpMeChoose } from './AppsHelpMeChoose';
import './AppsController.css';

/** A page of the Apps module: the chooser for the page "help" and for none, otherwise the add-in's installation page. */
export class AppsController implements ItemScreen {
  private readonly view: Presenter;

  constructor(root: HTMLElement, { route }: ItemOptions) {
    const isChooser = !route.action || route.guid === 'help';
    this.view = isChooser ? new AppsHelpMeChoose(root) : new AddInPage(root);
    this.view.mount();
    vent.on('servicesettings', () => this.view.update(), this);
  }

  destroy(done?: () => void): void {
    vent.destroy(this);
    this.view.destroy(done);
  }
}
