import type { UIAttachment } from '#model/files/UIAttachment';

declare module '#base/bus' {
  // The subscribers build these names from their provider's prefix.
  interface AppEvents {
    /** Downloads a file of the open mail. */
    'view:outlook:click:attachment': [attachmentId: string];
    'view:google:click:attachment': [attachmentId: string, tile: UIAttachment];
    /** The mail list moves one mail to the trash. */
    'outlook:move:message:to:delete': [mailId: string | undefined, trashId: string];
    'google:move:message:to:delete': [mailId: string | undefined, trashId: string];
    /** Deletes the selected mails. Asks for confirmation if the deletion is permanent. */
    'outlook:move:multiple:message:to:delete': [];
    'google:move:multiple:message:to:delete': [];
  }
}
