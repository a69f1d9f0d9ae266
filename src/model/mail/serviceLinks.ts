import { ModuleAction, ModuleNames } from '#app/routing/route';
import { setting } from '#app/settings';
import { bareGuid, isGuid } from '#base/guid';
import { leadsTo } from '#base/webAddress';

declare module '#app/settings' {
  interface Settings {
    /** The hosts of the service's links in outside mail; subdomains count. Defaults to the page's own host. */
    SERVICE_DOMAINS?: string[];
  }
}

/** What a link to a secure message names. */
export interface ServiceLink {
  portalCode: string;
  /** Without dashes; absent when the link holds no well-formed guid. */
  guid: string | undefined;
  /** The address that the link was made for. */
  recipient: string | undefined;
}

/** Trailing punctuation is not part of a link. */
const LINK = /(\bhttps?:\/\/[-a-z\d+&@#/%?=~_|!:,.;]*[-a-z\d+&@#/%=~_|])/gi;

/** Every http(s) link of a plain text or of HTML source, in order. */
const findLinks = (text: string): string[] => text.match(LINK) ?? [];

/** The pieces of a plain text. Every second one is a link. */
export const splitAtLinks = (text: string): string[] => text.split(LINK);

/** The first link to a secure message of the service. */
export const checkLinks = (text: string): string | false => findServiceLink(text, 'mg=');

/** The first link to a document of the service. */
export const checkDocuements = (text: string): string | false => findServiceLink(text, '#d');

/** Links with "ik=" are invitations. */
function findServiceLink(text: string, marker: string): string | false {
  if (!text.includes(marker)) return false;
  return findLinks(text).find((link) => link.includes(marker) && !link.includes('ik=') && isServiceHost(link)) ?? false;
}

/** Reads a link that `checkLinks` returned. */
export function readServiceLink(link: string): ServiceLink | undefined {
  const url = parse(link);
  if (!url) return undefined;
  const guid = url.searchParams.get('mg') ?? '';
  return {
    portalCode: portalCodeOf(url),
    guid: isGuid(guid) ? bareGuid(guid) : undefined,
    // a plus sign that was not encoded reads as a blank
    recipient: url.searchParams.get('e')?.replaceAll(' ', '+'),
  };
}

/** Reads the address of a document for signature. Undefined if it is that of anything else. */
export function readDocumentLink(link: string): { portalCode: string; guid: string } | undefined {
  const url = isServiceHost(link) ? parse(link) : undefined;
  // the fragment is a route: module, folder, action, guid
  const [module, , action, guid = ''] = url?.hash.slice(1).split('/') ?? [];
  const isDocument = module === ModuleNames.ESignatures && action === ModuleAction.View && isGuid(guid);
  return url && isDocument ? { portalCode: portalCodeOf(url), guid: bareGuid(guid) } : undefined;
}

const portalCodeOf = ({ pathname }: URL): string => pathname.split('/')[1] ?? '';

const isServiceHost = (link: string): boolean =>
  leadsTo(
    link,
    (setting('SERVICE_DOMAINS') ?? [location.hostname]).map((domain) => domain.toLowerCase()),
  );

function parse(link: string): URL | undefined {
  try {
    return new URL(link.replaceAll('&amp;', '&'));
  } catch {
    return undefined;
  }
}
