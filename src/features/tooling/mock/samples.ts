/*
 * Holds the fixed people, files and folders from which mock mode builds its responses. `personOf`
 * derives the parts of a person from a full name, so that contacts and message senders agree on
 * names and addresses. The user, files and folders are shared objects, to be copied before they
 * are handed to code that may change them.
 */
import type { UserSettings } from '#app/portal/portalSettings';
import type { UserContact } from '#model/people/UserContact';

/** One name occurs twice, as it may in a real address book. */
export const fullNames = [
  'Alma Brandt',
  'Bruno Castell',
  'Clara Dunmore',
  'Dario Engel',
  'Edith Farrow',
  'Felix Gruber',
  'Greta Holm',
  'Hugo Iversen',
  'Irene Jansen',
  'Jonas Keller',
  'Karla Lindqvist',
  'Leon Marchetti',
  'Mona Novak',
  'Nils Ortega',
  'Clara Dunmore',
];

export function personOf(fullName: string) {
  const [firstName = '', lastName = ''] = fullName.split(' ');
  return { firstName, lastName, email: `${firstName}.${lastName}@sample.example`.toLowerCase() };
}

/**
 * Creates new contacts on each call. The name that occurs twice gives two contacts with the same
 * address.
 */
export const sampleContacts = (): UserContact[] =>
  fullNames.map((name) => ({ ...personOf(name), emailAliases: [], status: 'master', state: 'Enabled' }));

export const sampleUser = {
  firstName: 'Sam',
  lastName: 'Specimen',
  emailAddress: 'sam.specimen@sample.example',
  userGroup: { name: 'Orvane Power User', type: 'Professional' },
} satisfies UserSettings;

const file = (fileName: string, date: string, fileSize: string, retrieved: string, type: string) => ({
  fileName,
  date,
  fileSize,
  retrieved,
  type,
});

/**
 * The order matters, because users take files from the front: a message up to seven, the
 * attachment list the first five. Sizes are texts of a number and a unit, which `bytesOf` has to
 * be able to read.
 */
export const sampleFiles = [
  file('Employee List.pdf', '12/22/2015 12:23 PM', '253KB', '100', 'pdf'),
  file('Sales Report.xls', '12/25/2015 9:00 AM', '51KB', '50', 'excel'),
  file('Medical Report.doc', '12/22/2015 12:23 PM', '75KB', '100', 'doc'),
  file('XRay Scans.zip', '12/22/2015 12:23 PM', '20MB', '0', 'zip'),
  file('Sample Letter.txt', '12/22/2015 12:25 PM', '253B', '90', 'txt'),
  file('Legal_Agreement.pdf', '12/22/2015 12:25 PM', '2.5MB', '100', 'pdf'),
  file('Employee Information.pdf', '12/22/2015 12:25 PM', '200KB', '100', 'pdf'),
  file('Greta Holm Résumé.doc', '12/22/2015 12:25 PM', '20KB', '100', 'doc'),
];

export const sampleFolders = [
  { name: 'Inbox', id: 'messages' },
  { name: 'Sent', id: 'messages_sent' },
  { name: 'Drafts', id: 'messages_draft' },
  { name: 'Trash', id: 'messages_trash' },
];
