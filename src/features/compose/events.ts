import type { RecipientField } from '#model/messages/ComposeOptions';

export interface DatetimePickerOptions {
  /** Anything that `new Date()` takes. */
  defaultDate?: Date | number | string;
  confirmText?: string;
  cancelText?: string;
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Handled at any time ---
    /**
     * Opens the date and time window. The confirm button calls back with the date as ISO text, which may lie in the
     * past; the cancel button with an empty one. The close icon and Escape call `onClose` instead. A route change closes
     * the window without a call.
     */
    'view:compose:show:datetime:picker': [
      options: DatetimePickerOptions,
      callback: (isConfirmed: boolean, date: string) => void,
      onClose?: () => void,
    ];
    /** Addresses the compose that is opening to the portal's administrator. */
    'view:compose:populate:support:message:contact': [];

    // --- Handled while a compose is open ---
    /** Answered inside the publish. */
    'view:compose:module:get:to:recipients': [answer: (addresses: string[]) => void];
    /** Calls back with whether the service has the draft. A failure is told in the words for somebody who waits. */
    'view:compose:save:message': [onSaved?: (isSaved: boolean) => void];
    /**
     * Saves the draft, then links these stored files to it. No publisher: the application has no file picker window.
     */
    'compose:link:attachments': [attachmentGuids: string[]];
    /** The next route change leaves the compose without a question. */
    'view:compose:draft:popup:suppress': [];
    /** Enables or disables the button that adds documents for signature. */
    'view:compose:check:esignature:feature': [];
    /** The sheet has set the mode of the compose; true means unencrypted. */
    'view:trackleaf:basic:compose': [isBasic: boolean];
    /** Turns the open draft of a connected mailbox into a secure message. */
    'view:compose:module:create:basic:message:from:save:draft': [];
    /** Calls `remove` at once, or after a confirmation when the recipient has signature boxes. */
    'show:remove:autocomplete:bubble:esignature:design': [
      recipient: { name: string; email: string },
      remove: () => void,
    ];
    /** Without a field, the first recipient with this address is removed. */
    'remove:autocomplete:bubble': [address: string, field?: RecipientField];

    // --- Published ---
    /** The request for a new message, a reply or a forward has gone out. Not published for a reopened draft. */
    'view:compose:on:create:message': [];
    /** The send request has gone out. */
    'message:sent': [message: { messageGuid: string }];
    'view:compose:on:send:message:success': [];
    /** The draft is being discarded. */
    'view:compose:module:discard:draft': [];
  }
}
