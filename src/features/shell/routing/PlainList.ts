import { App } from '#app/App';
import { absentModule, InPlacePanel } from './InPlacePanel';

/** The placeholder in the list column of a module that has no list of its own. */
export class PlainList {
  private readonly panel = new InPlacePanel(
    document.getElementById('moduleListEmptyListContainer')!,
    absentModule(App.Globals.route?.module),
  );

  destroy(): void {
    this.panel.destroy();
  }
}
