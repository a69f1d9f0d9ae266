/** Identifies the document to sign and carries the signer's typed input across re-authentication. */
export interface ReauthRequest {
  reauthType: 'esignature';
  reauthGuid: string;
  reauthAnswer: string;
  reauthToken: string | false;
}

declare module '#service/portal/Discovery' {
  interface Discovery {
    /** Redirects to an identity proxy for re-authentication, which then returns to the document. */
    reauthCall?(request: ReauthRequest, identityProxy: object): void;
  }
}

declare module '#app/App' {
  interface Application {
    /** Shows the full-page container of the document designer. */
    showFullScreenContainer?(): void;
    hideFullScreenContainer?(): void;
  }
}
