declare module '#app/App' {
  interface Application {
    /** Code of a portal by its guid; false where there is none, nothing until `getPortalList` has asked for it. */
    getPortalHash?(guid: string): string | false | undefined;
    getPortalList?(guids: string[]): void;
    /** The same for the address of a portal's icon, by the portal's code. */
    getPortalIcon?(code: string): string | false | undefined;
    getPortalIconList?(codes: string[]): void;
  }
}

export {};
