import { App } from '#app/App';

/** The address under which the service files a person: in lower case, and the main one in place of a known alias. */
function mainAddress(address: string): string {
  const typed = address.toLowerCase();
  const owner = App.userContactsController?.contacts?.find(({ emailAliases = [] }) =>
    emailAliases.some(({ emailAddress, status }) => status === 'Confirmed' && emailAddress.toLowerCase() === typed),
  );
  return owner?.email.toLowerCase() ?? typed;
}

/** Compares an address that the user typed with one that the service returned. Only contacts' aliases are known. */
export const isSamePerson = (one: string, other: string): boolean => mainAddress(one) === mainAddress(other);
