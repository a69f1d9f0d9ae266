/** Origins besides the page's own that scripts may come from; set by the build. */
declare const SCRIPT_ORIGINS: string[];

interface TrustedTypesHost {
  trustedTypes?: { createPolicy(name: string, rules: { createScriptURL(address: string): string }): unknown };
}

/** Installs a Trusted Types policy that allows script and worker URLs only from this origin and the configured ones. */
export function allowOwnScripts(): void {
  (globalThis as TrustedTypesHost).trustedTypes?.createPolicy('default', {
    createScriptURL(address) {
      const { origin, protocol, host } = new URL(address, document.baseURI);
      // Not compared by origin, because an iPhone serves the phone app under a scheme for which `URL` names none.
      const isOwn = protocol === location.protocol && host === location.host;
      if (isOwn || SCRIPT_ORIGINS.includes(origin)) return address;
      throw new TypeError(`Scripts may not come from ${origin}, which SCRIPT_ORIGINS did not name to the build.`);
    },
  });
}
