/** A library of files. */
interface OutlookSite {
  id: string;
  /** What stands in addresses. */
  filterId: string;
  parentFolderId?: string;
}

interface OutlookFolder extends OutlookSite {
  displayName: string;
  totalItemCount: number;
}

declare module '#app/preferences/mailAccounts' {
  interface OutlookAccount {
    /** The mail folders by what stands in addresses, and by id. */
    folderRoute?: Record<string, OutlookFolder>;
    folderHash?: Record<string, OutlookFolder>;
    /** The libraries of SharePoint, in the same two ways. */
    sites?: { siteRoute: Record<string, OutlookSite>; siteHash: Record<string, OutlookSite> };
  }
  interface GoogleAccount {
    /** Every label by id. */
    labelHash?: Record<string, { parentFolderId?: string }>;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Create a folder in a connected account. A refusal comes with an error, or not at all. */
    'outlook:create:folder': [name: string, callback: (answer: { id?: string; error?: object }) => void];
    'google:create:label': [name: string, callback: (answer: { error?: object }) => void];
    /** Delete the ticked mails; where that is for good, the user is asked first. */
    'outlook:move:multiple:message:to:delete': [];
    'google:move:multiple:message:to:delete': [];
    /** The folders of a connected account are others now. */
    'outlook:list:folder:update': [];
    'google:list:folder:update': [];
    /** The connection to Microsoft 365 was checked or has changed. */
    'outlook:status': [isConnected: boolean, isBySignOn?: boolean];
  }
}
