import { App } from '#app/App';
import { getContactInitials, getContactName, localPart } from '#model/people/contactNames';

const signerColours = ['#0b6b5d', '#1f5fa8', '#8a3ea1', '#a1480f', '#a82d58'];

export const signatoryName = (email: string): string => getContactName(email) || localPart(email);

/** Undefined if the portal hides addresses. */
export const visibleAddress = (email: string): string | undefined =>
  App.portalPermissionsManager.isHideEmailEnabled ? undefined : email;

export const signatoryInitials = (email: string): string => getContactInitials(email) || email;

/** The inline style that gives a signatory's tags, boxes and bubble one colour. A former signatory's boxes are grey. */
export const signerStyle = (email: string, signatories: readonly string[]): string =>
  `--signer: ${signerColours[signatories.indexOf(email) % signerColours.length] ?? '#53605b'};`;
