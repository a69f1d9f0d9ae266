import { recordOf } from '#base/recordOf';
import { Discovery, type KnownProvider } from '#service/portal/Discovery';

/** Somebody who vouches for the user, and the account there. */
export interface IdentityProvider {
  name: string;
  account: string;
  /** Of those whom everybody knows the name is enough. */
  kind: KnownProvider | false;
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The user's accounts by their providers, as a JSON text. */
    idProvider?: string;
  }
}

/** The providers as they are stored; each that is known appears once, whatever its names. */
export function identityProviders(stored?: string): IdentityProvider[] {
  const kinds = new Set<KnownProvider>();
  return Object.entries(recordOf(stored)).flatMap(([name, account]) => {
    const kind = Discovery.parseIdProxy(name);
    if (!account || (kind && kinds.has(kind))) return [];
    if (kind) kinds.add(kind);
    return { name, account: `${account}`, kind };
  });
}
