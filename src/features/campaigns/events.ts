declare module '#base/bus' {
  interface AppEvents {
    /** A campaign page has opened: the attachment lists start empty. */
    'view:campaign:message': [];
    /** A campaign has been read, or its status has changed. */
    'campaign:status:change': [campaignGuid: string, status: string];
  }
}
