import { provide } from '#app/App';
import { vent } from '#base/bus';
import { ModalMenu, type ModalMenuOptions } from './ModalMenu';

declare module '#app/App' {
  interface Application {
    modalMenuController: ModalMenuController;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Lets the user choose one of a few actions. */
    'modalmenu:create': [options: ModalMenuOptions];
  }
}

/** Opens a menu on "modalmenu:create", closing the previous one. */
export class ModalMenuController {
  private menu: ModalMenu | undefined;

  constructor() {
    vent.on('modalmenu:create', this.onCreateModal, this);
    provide({ modalMenuController: this });
  }

  onCreateModal(options: ModalMenuOptions): void {
    this.menu?.close();
    this.menu = new ModalMenu(options);
    this.menu.show();
  }

  destroy(): void {
    vent.destroy(this);
    this.menu?.destroy();
  }
}
