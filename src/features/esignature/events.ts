/** What has to be signed, and the answer that the signer has typed. */
export interface ReauthRequest {
  reauthType: 'esignature';
  reauthGuid: string;
  reauthAnswer: string;
  reauthToken: string | false;
}

declare module '#service/portal/Discovery' {
  interface Discovery {
    /** Leaves for an identity proxy, where the user proves once more who they are, and comes back to the document. */
    reauthCall?(request: ReauthRequest, identityProxy: object): void;
  }
}

declare module '#app/App' {
  interface Application {
    /** The container over the whole page, in which documents are designed. */
    showFullScreenContainer?(): void;
    hideFullScreenContainer?(): void;
  }
}
