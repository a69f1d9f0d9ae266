import { setting } from '#app/settings';
import { bareGuid, isGuid } from '#base/guid';
import { leadsTo } from '#base/webAddress';

declare module '#app/settings' {
  interface Settings {
    /** The hosts of the service's links in outside mail; subdomains count. Defaults to the page's own host. */
    SERVICE_DOMAINS?: string[];
  }
}

/** What a link to a secure message or a document names. */
export interface ServiceLink {
  portalCode: string;
  /** Without dashes; absent when the link holds no well-formed guid. */
  guid: string | undefined;
  /** The address that the link was made for. */
  recipient: string | undefined;
}

/** Trailing punctuation is not part of a link. */
const LINK = /\bhttps?:\/\/[-a-z\d+&@#/%?=~_|!:,.;]*[-a-z\d+&@#/%=~_|]/gi;

/** Every http(s) link of a plain text or of HTML source, in order. */
const findLinks = (text: string): string[] => text.match(LINK) ?? [];

/** The first link to a secure message of the service. */
export const checkLinks = (text: string): string | false => findServiceLink(text, 'mg=');

/** The first link to a document of the service. */
export const checkDocuements = (text: string): string | false => findServiceLink(text, '#d');

/** Reads a link that one of the two finders returned. */
export function readServiceLink(link: string): ServiceLink | undefined {
  const url = parse(link);
  if (!url) return undefined;
  // A document's fragment is a route: module, folder, action, guid.
  const guid = url.searchParams.get('mg') ?? url.hash.split('/')[3] ?? '';
  return {
    portalCode: url.pathname.split('/')[1] ?? '',
    guid: isGuid(guid) ? bareGuid(guid) : undefined,
    // a plus sign that was not encoded reads as a blank
    recipient: url.searchParams.get('e')?.replaceAll(' ', '+'),
  };
}

/** Links with "ik=" are invitations. */
function findServiceLink(text: string, marker: string): string | false {
  if (!text.includes(marker)) return false;
  return findLinks(text).find((link) => link.includes(marker) && !link.includes('ik=') && isServiceHost(link)) ?? false;
}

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
