/*
 * Connects the e-signature feature to the rest of the app without loading its screens up front.
 * Screens, dialogs and signing boxes are imported when a route or an event first asks for them.
 * One AbortController ties everything together: it is the owner of the bus listeners, and its
 * signal is handed to the dialogs and the design view. Designs left unsaved by an earlier session
 * are stored once the first rows have been shown.
 */
import { provide } from '#app/App';
import { ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import type { DocumentToSign, SignatoriesRequest } from '#model/signing/DocumentToSign';
import { hasKeptWork } from '#service/session/keptWork';
import { afterFirstRows } from '#view/afterFirstRows';
import { registerModule } from '#view/modules';
import { tellUnloaded } from '#view/onRefusal';
import type { PageSurface } from '#widgets/PageSurface';

/** Starts the e-signature module and answers what other features ask of it. Returns a function that stops it. */
export function startEsignature(): () => void {
  // Each entry is a function that imports its controller when called, so registering the module
  // loads none of them.
  registerModule(ModuleNames.ESignatures, {
    list: async () => (await import('./list/EsignatureListController')).EsignatureListController,
    items: {
      '*': async () => (await import('./list/EsignatureViewController')).EsignatureViewController,
      [ModuleAction.Compose]: async () => (await import('./wizard/EsignatureComposeHolder')).EsignatureComposeHolder,
    },
  });
  provide({
    loadSignaturePage: async () =>
      (await import('./own-signature/UserSignatureViewController')).UserSignatureViewController,
  });
  const lifetime = new AbortController();
  // without this, the popup could not be closed while the page is loading or after it has failed to load
  vent.on('user:signature:close', (close) => document.querySelector('.UserSignatureView') || close(), lifetime);
  const confirmSignatories = async (request: SignatoriesRequest) => {
    // A failed import is reported by `tellUnloaded`, and the optional call below then does
    // nothing.
    const code = await import('./signatories/showSignatories').catch(tellUnloaded);
    code?.showSignatories(request, lifetime.signal);
  };
  vent.on('esignature:confirm:signatories', confirmSignatories, lifetime);

  // Serves both design events. The one from the message list passes no `singleMode`, which then
  // stays undefined.
  const design = async (file: DocumentToSign, recipients: string[], singleMode?: boolean) => {
    const code = await import('./design/showDesign').catch(tellUnloaded);
    code?.showDesign({ file, recipients, singleMode }, lifetime.signal);
  };
  vent.on('init:compose:esignature:design', design, lifetime);
  vent.on('init:compose:esignature:design:from:message:list', design, lifetime);
  // Page surfaces are announced for other purposes too, and boxes to sign belong only on those
  // opened for signing.
  vent.on('pdfviewer:pages', (surface) => surface.purpose === 'sign' && showSigningBoxes(surface), lifetime);
  // The storing code is imported only if some design was kept, so a normal start doesn't load it.
  const cancel = afterFirstRows(async () => {
    if (hasKeptWork('design')) await (await import('./design/storeDesign')).storeKeptDesigns();
  });
  // Cancels the postponed storing and removes the listeners before aborting, so no new request can
  // arrive while the abort closes an open design view.
  return () => {
    cancel();
    vent.destroy(lifetime);
    lifetime.abort();
  };
}

async function showSigningBoxes(surface: PageSurface): Promise<void> {
  const code = await import('./signing/EsignatureSigningController').catch(tellUnloaded);
  // The surface may have been closed while the code was loading. A controller created then would
  // work on pages that are gone.
  if (code && !surface.signal.aborted) new code.EsignatureSigningController(surface);
}
