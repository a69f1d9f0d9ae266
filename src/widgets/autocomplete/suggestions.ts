import { isEmail } from '#base/isEmail';
import { extractEmails, fullName, localPart } from '#model/people/contactNames';
import type { UserContact } from '#model/people/UserContact';

export interface Recipient {
  address: string;
  /** What the bubble shows: a name, or the address itself. */
  text: string;
}

export interface Suggestion extends Recipient {
  /** What the row in the list shows. */
  label: string;
  /** The label in lower case, prepared once so that a key press only compares. */
  searchText: string;
}

const minNumberCharacters = 2;
const maxNumberMembers = 5;

/** A text that is empty or only spaces is replaced by the address. */
export const recipientOf = (address: string, text = ''): Recipient => ({ address, text: text.trim() || address });

/** The enabled contacts and the device entries, in list order. */
export function suggestionsOf(members: readonly UserContact[], isEmailHidden: boolean): Suggestion[] {
  const taken = new Set<string>();
  const suggestions: Suggestion[] = [];
  for (const member of members) {
    const { email, state, status } = member;
    const isDevice = status === 'device';
    if (state !== 'Enabled' && !isDevice) continue;
    if (taken.has(email) && !isEmailHidden) continue;
    taken.add(email);
    const name = fullName(member) || (isEmailHidden ? localPart(email) : '');
    const label = [name, !isEmailHidden && `(${email})`, isDevice && '☎'].filter(Boolean).join(' ');
    suggestions.push({ ...recipientOf(email, name), label, searchText: label.toLowerCase() });
  }
  return suggestions;
}

/** The first few suggestions whose label contains the typed text, ignoring case. */
export function matchesFor(typed: string, suggestions: readonly Suggestion[]): Suggestion[] {
  const matches: Suggestion[] = [];
  if (typed.length < minNumberCharacters) return matches;
  const wanted = typed.toLowerCase();
  for (const suggestion of suggestions) {
    if (suggestion.searchText.includes(wanted)) matches.push(suggestion);
    if (matches.length === maxNumberMembers) break;
  }
  return matches;
}

/** One recipient for each address in the text, named after the contact who has exactly that address. */
export function pastedRecipients(pasted: string, suggestions: readonly Suggestion[]): Recipient[] {
  const recipients = new Map<string, Recipient>();
  for (const address of addressesIn(pasted)) {
    const key = address.toLowerCase();
    if (recipients.has(key)) continue;
    const contact = suggestions.find((suggestion) => suggestion.address.toLowerCase() === key);
    recipients.set(key, recipientOf(contact?.address ?? address, contact?.text));
  }
  return [...recipients.values()];
}

/** Whole words come first, because the search pattern would cut "o'hara@example.com" at the apostrophe. */
const addressesIn = (text: string): string[] =>
  text
    .split(/[\s,;:<>()[\]"]+/)
    .map((word) => word.replace(/(?<![.!?])[.!?]+$/, '').replace(/^'(.*)'$/, '$1'))
    .flatMap((word) => (isEmail(word) ? [word] : extractEmails(word)));
