import { App, provide } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { selectPortal } from '../k7/selectPortal';
import { ServiceAPI } from '../portal/ServiceAPI';

declare module '#base/bus' {
  interface AppEvents {
    'show:maintenance:mode': [];
    'show:suspended:mode': [];
  }
}

/** Tells the user that the portal accepts no requests: while it is in maintenance, and while it is suspended. */
export class PortalHalt {
  private isInMaintenance = false;

  constructor(private readonly endSession: () => void) {}

  provide(): void {
    provide({
      maintenanceMode: () => this.enterMaintenance(),
      suspendedMode: () => this.halt('show:suspended:mode', store.getState().locale.Login.SUSPENDED_MESSAGE),
      isMaintenanceShown: () => this.isInMaintenance,
    });
  }

  /** Shows the maintenance notice, then looks the portal up again in case its URL has changed. */
  private enterMaintenance(): void {
    this.isInMaintenance = true;
    const { penGuid, apiUrl } = App.getPref();
    this.halt('show:maintenance:mode', store.getState().locale.Login.MAINTENANCE_MESSAGE, () => {
      this.isInMaintenance = Boolean(penGuid);
      if (!penGuid) return;
      ServiceAPI.publicGetService(penGuid, (answer) => {
        this.isInMaintenance = false;
        const address = answer.responseStatus ? undefined : answer.urls.MessagingApi;
        if (!address || address === apiUrl) return;
        selectPortal(address);
        App.setPref({ apiUrl: address });
      });
    });
  }

  private halt(event: 'show:maintenance:mode' | 'show:suspended:mode', text: string, callback?: () => void): void {
    this.endSession();
    vent.pub(event);
    const onClose = { callback, escapecallback: callback };
    vent.pub('alert:event', { title: ' ', message: fillHtml(text), hideCloseIcon: true, interrupts: true, ...onClose });
  }
}
