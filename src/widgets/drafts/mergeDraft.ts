import { withoutOverrides } from '#base/readingDirection';
import { whoChanged } from '#base/whoChanged';
import { recipientFields, uncapitalized } from '#model/messages/ComposeOptions';
import { isSamePerson } from '#model/people/isSamePerson';
import { plainText } from '#service/messages/oneMessage';
import type { SaveMessageRequest, SaveOptions } from './SaveMessageRequest';

/** Reading drops the characters that reverse a text, and the editors drop the styles of a quoted thread. */
const withoutLosses = (html: string) => withoutOverrides(html).replace(/<style\b.*?<\/style>/gis, '');

/** Each editor writes the same text as other HTML. A picture counts as one sign. */
const textOf = (html: string) =>
  withoutLosses(html)
    .replace(/<img\b[^>]*>/gi, '\uFFFC')
    .replace(/<[^>]*>|&nbsp;|\s/g, '');

/** Whether one text has another formatting than the other. What editors and the service write differently is left out. */
export function isReformatted(one: string, other: string): boolean {
  const [before, after] = [one, other].map((html) =>
    withoutLosses(html).replace(/ class="[^"]*"|&nbsp;|[\s"';/]/g, ''),
  );
  return before !== after;
}

export const hasSameWords = (one: SaveMessageRequest, other: SaveMessageRequest): boolean =>
  plainText(one.subject) === plainText(other.subject) && textOf(one.body) === textOf(other.body);

/** What is compared, in the form that it has once it has been read. */
const fieldsOf = ({ subject, body, options }: SaveMessageRequest) => ({
  ...options,
  fyeoType: uncapitalized(options.fyeoType),
  expiryDate: Date.parse(options.expiryDate ?? ''),
  expiryGroup: options.expiryGroup ?? 'Always',
  subject: plainText(subject),
  body: textOf(body),
});

const has = (addresses: readonly string[], address: string) => addresses.some((one) => isSamePerson(one, address));

function mergeAddresses(loaded: string[], here: string[], stored: string[]): string[] {
  const stays = here.filter((one) => has(stored, one) || !has(loaded, one));
  return [...stays, ...stored.filter((one) => !has(here, one) && !has(loaded, one))];
}

/** Where the thread that an answer quotes begins. */
function quoteStart(html: string): number {
  const start = html.search(/<hr class="vp-extra"/);
  return start < 0 ? html.length : start;
}

/** Puts the other text below this one, and above the quoted thread. */
function joinTexts(here: string, stored: string): string {
  const [end, otherEnd] = [quoteStart(here), quoteStart(stored)];
  return `${here.slice(0, end)}<hr>${stored.slice(0, otherEnd)}${here.slice(end)}`;
}

/**
 * Merges what was changed here and elsewhere since the draft was loaded. Where both have changed the same, this page
 * wins; but no text is lost.
 */
export function mergeDraft(
  loaded: SaveMessageRequest,
  here: SaveMessageRequest,
  stored: SaveMessageRequest,
): { draft: SaveMessageRequest; hasBothTexts: boolean; otherSubject: string | undefined } {
  const changed = whoChanged(fieldsOf(loaded), fieldsOf(here), fieldsOf(stored));
  const newest = (field: keyof typeof changed) => (changed[field] === 'elsewhere' ? stored : here);
  const options = Object.keys(here.options) as Array<keyof SaveOptions>;
  const recipients = recipientFields.map((field) => [
    field,
    mergeAddresses(loaded.recipients[field], here.recipients[field], stored.recipients[field]),
  ]);
  const hasBothTexts = changed.body === 'both';
  return {
    draft: {
      ...here,
      subject: newest('subject').subject,
      recipients: Object.fromEntries(recipients),
      body: hasBothTexts ? joinTexts(here.body, stored.body) : newest('body').body,
      options: Object.fromEntries(options.map((name) => [name, newest(name).options[name]])) as unknown as SaveOptions,
    },
    hasBothTexts,
    otherSubject: changed.subject === 'both' ? stored.subject : undefined,
  };
}

/** Whether the stored draft has all words and recipients of the request. */
export const isBasedOn = (stored: SaveMessageRequest, request: SaveMessageRequest): boolean =>
  plainText(stored.subject) === plainText(request.subject) &&
  textOf(stored.body).includes(textOf(request.body)) &&
  recipientFields.every((field) => request.recipients[field].every((one) => has(stored.recipients[field], one)));

/**
 * What the stored draft has come from, even if it was written on elsewhere since: what was sent last, if that has
 * arrived, or what was loaded before.
 */
export function commonDraft<T extends SaveMessageRequest | undefined>(
  loaded: T,
  sent: T | undefined,
  stored: SaveMessageRequest,
): T {
  if (!sent || !isBasedOn(stored, sent)) return loaded;
  // what was only shortened is found in the draft as it was before, too
  return loaded && isBasedOn(stored, loaded) && isBasedOn(loaded, sent) ? loaded : sent;
}
