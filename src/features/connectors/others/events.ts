import type { ConnectorCallback } from '#model/mail/ConnectorAnswer';

export interface Connector {
  readonly loggedIn: boolean;
}

/** `aid` is the agreement's id, `did` the document's. */
interface AgreementDocument {
  aid: string;
  did: string;
}

declare module '#app/App' {
  /** Each is present once its connector has loaded. */
  interface Application {
    docuSignController?: Connector & { getProfile(callback?: ConnectorCallback): void };
    adobeSignController?: Connector & { readonly webUrl?: string };
    dropboxController?: Connector;
    boxController?: Connector & { getRootFolder(callback?: ConnectorCallback): void };
    quickBooksController?: Connector & { getGrantUrl(): string };
  }
}

declare module '#base/bus' {
  interface AppEvents {
    'adobesign:get:users': [callback?: ConnectorCallback];
    'adobesign:get:agreements': [callback?: ConnectorCallback];
    'adobesign:get:agreement': [agreementId: string, callback?: ConnectorCallback];
    'adobesign:get:agreement:documents': [agreementId: string, callback?: ConnectorCallback];
    'adobesign:get:agreement:document': [document: AgreementDocument, callback?: ConnectorCallback];
    'adobesign:get:agreement:document:url': [document: AgreementDocument, callback?: ConnectorCallback];
    /** Lists the root folder. */
    'dropbox:list:folder': [callback?: ConnectorCallback];
  }
}
