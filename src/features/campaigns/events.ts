declare module '#base/bus' {
  interface AppEvents {
    /** A campaign page has opened: the attachment lists start empty. */
    'view:campaign:message': [];
    /** A campaign has been read, or its status has changed. */
    'campaign:status:change': [campaignGuid: string, status: string];
  }
}

declare module '#app/unsavedWork' {
  interface Order {
    /** The last addresses of an import, once all others have been added. The service adds all of them or none. */
    addresses?: string[];
  }
}
