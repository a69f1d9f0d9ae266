/** A SharePoint document library. */
interface OutlookSite {
  id: string;
  /** The folder segment of the route. */
  filterId: string;
  parentFolderId?: string;
}

interface OutlookFolder extends OutlookSite {
  displayName: string;
  totalItemCount: number;
}

declare module '#app/preferences/mailAccounts' {
  interface OutlookAccount {
    /** The mail folders, keyed by `filterId` and by `id` respectively. */
    folderRoute?: Record<string, OutlookFolder>;
    folderHash?: Record<string, OutlookFolder>;
    /** The SharePoint libraries, keyed by `filterId` and by `id` respectively. */
    sites?: { siteRoute: Record<string, OutlookSite>; siteHash: Record<string, OutlookSite> };
  }
  interface GoogleAccount {
    /** Every label by id. */
    labelHash?: Record<string, { parentFolderId?: string }>;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Creates a folder in a connected account. On failure, the callback gets an `error` or is never called. */
    'outlook:create:folder': [name: string, callback: (answer: { id?: string; error?: object }) => void];
    'google:create:label': [name: string, callback: (answer: { error?: object }) => void];
    /** Deletes the selected mails. Asks for confirmation if the deletion is permanent. */
    'outlook:move:multiple:message:to:delete': [];
    'google:move:multiple:message:to:delete': [];
    /** The folders of a connected account have changed. */
    'outlook:list:folder:update': [];
    'google:list:folder:update': [];
    /** The connection to Microsoft 365 was checked or has changed. */
    'outlook:status': [isConnected: boolean, isBySignOn?: boolean];
  }
}
