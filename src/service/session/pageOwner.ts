/**
 * The user and the portal of this page. The storage is shared by all tabs and, in host pages' frames, by all portals, so
 * everything stored for a user has the label of its owner, and is only used by a page with the same one.
 */
export const pageOwner = {
  /** The user who is signed in on this page. */
  emailAddress: undefined as string | undefined,
  /** Base URL of the portal's API. Undefined until a portal is selected. */
  portal: undefined as string | undefined,
};

/** The label of a user at this page's portal. */
export const labelOf = (emailAddress: string): string => `${emailAddress.toLowerCase()} ${pageOwner.portal ?? ''}`;

/** Whether a label is of another portal. Labels from before there were portals in them may be of any. */
export const isOfOtherPortal = (label = ''): boolean =>
  label.includes(' ') && !label.endsWith(` ${pageOwner.portal ?? ''}`);

/** Whether a label is of this person, at whatever portal. */
export const isOfPerson = (label: string, emailAddress: string): boolean =>
  label !== '' && label.split(' ')[0]?.toLowerCase() === emailAddress.toLowerCase();
