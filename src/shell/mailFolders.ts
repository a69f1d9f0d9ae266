import '../app/mailAccounts';

/** A folder or label of a connected account, as far as it tells what stands around it. */
interface Inside {
  parentFolderId?: string;
}

/** A mail folder, or a library of files. */
interface OutlookFolder extends Inside {
  /** What stands in addresses. */
  filterId: string;
}

export interface MailFolder extends OutlookFolder {
  id: string;
  displayName: string;
}

export interface GmailLabel extends Inside {
  id: string;
  /** The last part of its path. */
  name: string;
}

declare module '../app/mailAccounts' {
  interface OutlookAccount {
    /** The mail folders by what stands in addresses, each before those inside it. */
    folderRoute?: Record<string, MailFolder>;
    /** The same by id. */
    folderHash?: Record<string, MailFolder>;
    /** The libraries of SharePoint, in the same two ways. */
    sites?: { siteRoute: Record<string, OutlookFolder>; siteHash: Record<string, OutlookFolder> };
  }
  interface GoogleAccount {
    /** Every label by id. */
    labelHash?: Record<string, GmailLabel>;
    /** The labels that the user wants to see. */
    labelVisibility?: { labelList: GmailLabel[] };
  }
}

declare module '../base/bus' {
  interface AppEvents {
    /** Create a folder in a connected account. A refusal comes with an error, or not at all. */
    'outlook:create:folder': [name: string, callback: (answer: { id?: string; error?: object }) => void];
    'google:create:label': [name: string, callback: (answer: { error?: object }) => void];
    /** The folders of a connected account are others now. */
    'outlook:list:folder:update': [];
    'google:list:folder:update': [];
    /** The connection to Microsoft 365 was checked or has changed. */
    'outlook:status': [isConnected: boolean, isBySignOn?: boolean];
  }
}
