import { App } from '#app/App';
import { dateUtils } from '#base/dates/dateUtils';
import { escapeHtml, fill, type Html } from '#base/html/markup';
import { striptags } from '#base/html/striptags';
import { Locale } from '#locale/Locale';
import { extractEmails, getContactName, localPart } from '#model/people/contactNames';

/** A secure message or a mail, as far as it is quoted. Blind copies never are. */
export interface Quoted {
  sender?: { email: string };
  date?: string | number;
  to?: ReadonlyArray<{ email: string }>;
  cc?: ReadonlyArray<{ email: string }>;
  subject?: string;
  /** Sanitised. */
  body: Html;
}

/** The header lines and the body. On portals that hide addresses, names take their place. */
export function quoteOf({ sender, date, to = [], cc = [], subject = '', body }: Quoted): Html {
  const { isHideEmailEnabled } = App.portalPermissionsManager;
  const { FROM, SENT, TO, CC } = Locale.Compose;
  const list = (people: ReadonlyArray<{ email: string }>) =>
    people.map(({ email }) => (isHideEmailEnabled ? nameFor(email) : email)).join(', ');
  const line = (label: string, text: string) => `<strong>${escapeHtml(label)}:</strong> ${escapeHtml(text)}`;
  const header = [
    line(FROM, list(sender ? [sender] : [])),
    line(SENT, dateUtils.getDateTime(date)),
    line(TO, list(to)),
    ...(list(cc) ? [line(CC, list(cc))] : []),
    // English in every language
    line('Subject', subject),
  ];
  // Sanitised again: an address may stand in a link's target, and a name is anybody's input. An element that was removed
  // may also have kept two others apart, of which the inner one would now end the quote early.
  const safeBody = striptags(isHideEmailEnabled ? withNames(body) : body);
  // a quote of its own, so that it cannot change the header
  return `${header.join('<br/>')}<br/><br/><div class="vp-quote">${safeBody}</div>` as Html;
}

/** A contact who has not registered yet has no name. */
const nameFor = (address: string): string => getContactName(address) || localPart(address);

function withNames(body: Html): string {
  // longest first, since one address may be the beginning of another
  const addresses = extractEmails(body).sort((one, other) => other.length - one.length);
  const names = addresses.map((address) => [address, escapeHtml(nameFor(address))]);
  return fill(body, Object.fromEntries(names));
}
