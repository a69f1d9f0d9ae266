import type { PreviewRequest } from '#model/files/PreviewRequest';
import type { UIAttachment } from '#model/files/UIAttachment';
import type { IdentityProxy } from '#model/signing/IdentityProxy';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { PageSurface } from '#widgets/PageSurface';

/** Identifies the document to sign and carries the signer's typed input across re-authentication. */
export interface ReauthRequest {
  reauthType: 'esignature';
  reauthGuid: string;
  reauthAnswer: string;
  reauthToken: string | false;
}

declare module '#service/portal/Discovery' {
  interface Discovery {
    /** Redirects to an identity proxy for re-authentication, which returns to the document. False if it cannot. */
    reauthCall?(request: ReauthRequest, identityProxy: IdentityProxy): boolean;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Opening and closing ---
    'view:attachment': [request: PreviewRequest, onShown?: () => void];
    /** Shows a panel with a download button in place of the preview. */
    'view:attachment:unpreviewable': [
      file: AttachmentRecord | UIAttachment,
      click: Event | undefined,
      download: (click?: Event) => void,
    ];
    /** The preview stays open beside a compose: hide its signing controls. */
    'view:attachment:preview': [];
    /** Closes the preview if it shows this file. */
    'remove:attachment:view': [attachmentGuid: string];
    /** The preview has closed. */
    'pdfviewer:removed': [];
    /** The user is closing the preview. */
    'pdfviewer:close:button:clicked': [];
    /** A document could not be opened for its design. */
    'preview:attachment:failed': [];

    // --- The open file ---
    'pdfviewer:print': [];
    'pdfviewer:download': [];
    'pdfviewer:refresh': [];
    /** Prints the file, whose window has just opened, as soon as its content is shown. */
    'message:list:attachment:print': [];
    /** The user's choice in the print window: the file's sheet, or the file itself. */
    'print:attachment:from:popup': [isSheet: boolean];
    /** Scrolls to a page, counted from 1, and to a point on it, in page units from its top left corner. */
    'pdfviewer:set:page': [page: number, x?: number, y?: number];

    // --- Signing ---
    /** The user asks to sign, or to decline, the open document. */
    'submit:esign': [];
    'decline:esign': [];
    /** The identity proxy has confirmed the user, and `App.reauthToken` holds its proof. */
    'sign:document:reauth': [attachmentGuid: string, name: string];
    /**
     * Published when all page sizes are known, in each opening in which boxes are placed or filled, and again when the
     * user's turn to sign has come.
     */
    'pdfviewer:pages': [surface: PageSurface];
    /** Reports how many of the user's boxes are filled: once after loading, and after every change. */
    'esignature:sign:in:place:complete': [
      progress: { complete: boolean; validPlaceholders: number; totalPlaceholders: number },
    ];
    /** Acts like a click on the button that completes the signing. */
    'esignature:sign:in:place:sign': [];
    'esignature:signed': [attachmentGuid: string];
    'esignature:declined': [attachmentGuid: string];
  }
}
