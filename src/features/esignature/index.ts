import { vent } from '#base/bus';

/** Answers what other features ask of e-signatures. Returns a function that stops doing so. */
export function startEsignature(): () => void {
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
