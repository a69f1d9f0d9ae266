export interface ContactRecord {
  emailAddress: string;
  firstName?: string;
  lastName?: string;
  emailAliases?: Array<{ emailAddress: string; status: string }>;
  /** "Guest" or "Professional". */
  userGroupType?: string;
  userGroupName?: string;
  /** "Disabled" contacts are not suggested. */
  state?: string;
  /** The contact's user guid at the service. */
  userServiceGuid?: string;
  totalMessagesSentTo?: number;
  totalMessagesReceivedFrom?: number;
}
