declare module '#app/App' {
  interface Application {
    /** A portal's code by guid: false if it has none, undefined until `getPortalList` has fetched it. */
    getPortalHash?(guid: string): string | false | undefined;
    getPortalList?(guids: string[]): void;
    /** A portal's icon URL by code: false if it has none, undefined until `getPortalIconList` has fetched it. */
    getPortalIcon?(code: string): string | false | undefined;
    getPortalIconList?(codes: string[]): void;
  }
}

export {};
