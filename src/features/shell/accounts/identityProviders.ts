import { recordOf } from '#base/recordOf';
import { Discovery, type KnownProvider } from '#service/portal/Discovery';

/** An external identity provider and the user's account with it. */
export interface IdentityProvider {
  name: string;
  account: string;
  /** Set for well-known providers, which are displayed without the account. */
  kind: KnownProvider | false;
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** JSON object that maps provider names to the user's accounts. */
    idProvider?: string;
  }
}

/** Parses the `idProvider` preference. A well-known provider stored under several names is returned once. */
export function identityProviders(stored?: string): IdentityProvider[] {
  const kinds = new Set<KnownProvider>();
  return Object.entries(recordOf(stored)).flatMap(([name, account]) => {
    const kind = Discovery.parseIdProxy(name);
    if (!account || (kind && kinds.has(kind))) return [];
    if (kind) kinds.add(kind);
    return { name, account: `${account}`, kind };
  });
}
