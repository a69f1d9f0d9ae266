import { App } from '#app/App';
import { vent } from '#base/bus';
import { type DesignRequest, EsignatureDesignViewPresenter } from './EsignatureDesignViewPresenter';

/** Opens the design view in place of any open preview or design. `signal` closes it. */
export function showDesign(request: DesignRequest, signal: AbortSignal): void {
  const container = document.getElementById('design-view-container');
  if (!container || signal.aborted) return;
  if (App.Globals.currentViewingGuid || container.hasChildNodes()) vent.pub('pdfviewer:close');
  const view = new EsignatureDesignViewPresenter(container, request);
  signal.addEventListener('abort', () => view.close(), { signal: view.signal });
}
