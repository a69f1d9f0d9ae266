import type { DocumentToSign, SignatoriesRequest } from '#model/signing/DocumentToSign';
import type { ItemScreenClass } from '#view/modules';

declare module '#app/App' {
  interface Application {
    /** The open design has unsaved changes. */
    isEsignDesignChanges?: boolean;
    /** Loads the page on which users draw or upload their own signature. */
    loadSignaturePage(): Promise<ItemScreenClass>;
  }
}

declare module '#app/routing/route' {
  interface RouteOptions {
    /** The signature page is opened in the midst of signing. */
    designMode?: boolean;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Sending ---
    /** Opens the design view, where the boxes of these recipients are placed on the document. */
    'init:compose:esignature:design': [file: DocumentToSign, recipients: string[], singleMode?: boolean];
    /** The same for a document under a row of the Drafts folder. */
    'init:compose:esignature:design:from:message:list': [file: DocumentToSign, recipients: string[]];
    /** Saves the open design and closes it. */
    'esignature:design:save': [];
    'esignature:confirm:signatories': [request: SignatoriesRequest];
    /** The wizard answers with the addresses of its signatories, inside the publish. */
    'esignature:compose:module:get:to:recipients': [answer: (addresses: string[]) => void];

    // --- Signing ---
    /**
     * Moves the focus to the user's next empty box, and from then on to the next one whenever a box is filled.
     * `onNoneLeft` runs when all are filled.
     */
    'esignature:focus:next:placeholder': [onNoneLeft?: () => void];
    /** The list answers, inside the publish, with the next document after this one that the user has to sign. */
    'esignature:list:find:next:unsign': [attachmentGuid: string, answer: (next: string | false) => void];

    // --- The user's own signature ---
    /** Asks about unsaved changes on the signature page, then calls `close`. */
    'user:signature:close': [close: () => void];
    /** Returns the signature page to its stored pictures. */
    'user:signature:view:reset': [];
  }
}
