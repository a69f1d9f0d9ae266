import { provide } from '#app/App';
import { ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { registerModule } from '#view/modules';

/** Starts the e-signature module and answers what other features ask of it. Returns a function that stops it. */
export function startEsignature(): () => void {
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
  vent.on(
    'esignature:confirm:signatories',
    async (request) => (await import('./signatories/showSignatories')).showSignatories(request, lifetime.signal),
    lifetime,
  );
  return () => {
    vent.destroy(lifetime);
    lifetime.abort();
  };
}
