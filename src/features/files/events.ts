import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';

declare module '#base/bus' {
  interface AppEvents {
    /** Previews a file of the open message. */
    'preview:attachment': [attachmentGuid: string, isFullScreen?: boolean];
    /** The same for the next document after a signature. `container` is ignored. */
    'preview:attachment:limit': [attachmentGuid: string, container?: string, password?: string];
    /** The details of a protected file have been read with its password: lists update its row. */
    'file:item:unlock:update': [record: AttachmentRecord];
  }
}

declare module '#app/routing/route' {
  interface RouteOptions {
    /** Called once the preview of the routed file or document is on screen. */
    callback?(): void;
  }
}
