import type { BasicMail } from '#model/mail/BasicMail';
import type {
  ComposeAction,
  ComposeAttachment,
  ComposeCreateResult,
  ComposeOptions,
} from '#model/messages/ComposeOptions';
import type { OpenedRecord } from '#model/messages/OpenedRecord';
import type { FileSheetRequest } from '#model/tracking/FileSheetRequest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';

/** Something that the user has just done with the item on the sheet. */
export type OwnAct = 'reviewed' | 'retrieved' | 'printed' | 'downloaded' | 'esigned';

/** The sheet's header, as the browser extension supplies it. */
export interface SheetHeaders {
  penImage?: string;
  penImageSmall?: string;
  penName?: string;
  emailAddress?: string;
  productType?: number;
  subject?: string;
}

export interface OwnActOptions {
  guid?: string | undefined;
  printWithTl?: boolean;
}

declare module '#base/bus' {
  interface AppEvents {
    // --- What the sheet shows ---
    /** `isFromRow`: the message's list row has changed, and was merged into the record. */
    'set:trackleaf:message:view:options': [record: OpenedRecord, isFromRow?: boolean];
    'set:trackleaf:file:view:options': [file: FileSheetRequest];
    'set:trackleaf:basic:view:options': [mail: BasicMail];
    /** A campaign that can no longer be edited; the record is its template message. */
    'set:trackleaf:campaign:view:options': [template: MessageAnswer];
    'set:trackleaf:type': [kind: 'message' | 'compose', action?: ComposeAction, options?: { isCampaign?: boolean }];
    'view:trackleaf:module:set:password:lock': [isLocked: boolean];
    'view:trackleaf:module:toggle:loading': [isLoading: boolean];
    /** True removes the item. Without a value, a host page hides the item or shows it again, and false shows it. */
    'view:trackleaf:module:toggle:empty:message': [isEmpty?: boolean];
    'show:trackleaf:empty:message': [isEmpty: boolean];
    /** Follows every "view:trackleaf:init:view". */
    'view:trackleaf:init:view:after': [];

    // --- Composing ---
    /** Begins a new draft with the portal's default options. */
    'create:trackleaf:compose': [];
    'set:trackleaf:message:compose:options': [compose: ComposeCreateResult];
    'set:trackleaf:campaign:compose:options': [template: MessageAnswer];
    /** Both are answered inside the publish, with a copy of the draft's options. */
    'get:trackleaf:options': [answer: (options: ComposeOptions) => void];
    'view:trackleaf:module:get:compose:options': [answer: (options: ComposeOptions) => void];
    /** Both set the mode of a mailbox compose. The sheet then publishes "view:trackleaf:basic:compose". */
    'set:trackleaf:basic:compose:options': [isSecure: boolean];
    'view:trackleaf:module:set:basic:compose': [isSecure: boolean];

    // --- Files of the draft ---
    /** Lists the files of the draft or its parent. Only the kind "compose" can be edited. */
    'view:trackleaf:module:list:attachments': [
      attachments: readonly ComposeAttachment[] | null,
      kind?: 'compose' | 'message',
      password?: string,
      isLocked?: boolean,
    ];
    /** Both open the system's file chooser, so they must be published inside the user's click. */
    'view:trackleaf:module:trigger:attachment': [];
    'view:trackleaf:module:trigger:esignature': [];
    /** Files that were chosen elsewhere. The sheet checks them and starts their uploads. */
    'add:attachment:filelist': [files: File[]];
    'add:esignature:filelist': [files: File[]];
    /** Files were shared into the phone app: they wait in `App.Device.tempFiles`. */
    'add:attachment:from:app': [];
    /** The tick of a parent's file has changed in the store: link or unlink it at the service. */
    'do:link:attachment': [tick: { guid: string; isSelected: boolean }];
    /** Links every ticked file of the parent and unlinks the others. */
    'link:attachments': [];

    // --- Around a preview ---
    /** The preview has closed: show the compose, or the item, that was under it. */
    'view:trackleaf:reset:to:compose': [];
    'view:trackleaf:reset:to:original': [];
    /** A soft refresh keeps the content on screen while it loads. */
    'view:trackleaf:module:refresh': [isSoft?: boolean];
    /** Shows the user's own act before the service reports it. Without a guid it concerns the shown item. */
    'view:trackleaf:module:set:self:action': [act: OwnAct, options?: OwnActOptions];
    /** The preview has loaded the file, which the service has tracked. */
    'view:trackleaf:module:update:file:tracking': [];

    // --- The browser extension's page ---
    /** Published by the extension, to show a message's sheet without the message. */
    'view:trackleaf:module:set:chrome:message:view': [
      record: MessageAnswer & { pencode?: string },
      headers?: SheetHeaders,
    ];
    /** Asks the extension to render the files into the list area itself. Only the extension subscribes to it. */
    'chrome:insert:list:attachments': [
      listArea: HTMLElement,
      attachments: AttachmentRecord[],
      messageGuid: string | undefined,
      portalCode: string | undefined,
    ];
  }
}
