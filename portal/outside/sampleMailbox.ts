/*
 * Fills a mailbox with notices, mails, events, files and contacts of invented people. The order of
 * the steps matters, because the mails already present decide how many more are added, and the
 * files already present decide how old the next one is. Dates are counted from today, so the
 * samples do not age. At the end the providers part: Google gets documents of its own kinds,
 * Outlook a further folder and document libraries.
 */
import { makePng } from '../bytes/png.ts';
import { ago, ahead, minutesAgo } from '../samples/time.ts';
import { receive } from './invitations.ts';
import type { Address, Mail, Mailbox } from './Mailbox.ts';
import { addSampleNotices } from './sampleNotices.ts';

export const sampleOwner = 'professional@acme.example';

const wanda = { name: 'Wanda Weitblick', address: 'wanda@acme.example' };
const konrad = { name: 'Konrad Kieselstein', address: 'konrad@acme.example' };
const bruno = { name: 'Bruno Birnbaum', address: 'bruno@birnbaum.example' };
const tamsin = { name: 'Tamsin Teacup', address: 'tamsin@lighthouse.example' };
const people = [wanda, konrad, bruno, tamsin];

const topics = ['Weekly figures', 'Office supplies', 'Travel plans', 'Training dates', 'Client feedback'];
const inboxSize = 60;

/**
 * Paints a gradient. At 120 pixels the color values reach 159 and 209; beyond a size of 166 the
 * second would no longer fit into a byte.
 */
const picture = (size: number) => makePng(size, size, (x, y) => [40 + x, 90 + y, 170]);

interface SampleMeeting {
  uid: string;
  subject: string;
  /** From today. */
  days: number;
  organizer: Address;
  attendees: Address[];
}

/**
 * The one status applies to all attendees of the meeting. The empty last entry ends the text with
 * a line break.
 */
function calendarText(method: string, meeting: SampleMeeting, status = 'NEEDS-ACTION'): string {
  const { uid, subject, days, organizer, attendees } = meeting;
  // Turns `2030-01-01T10:00:00.000Z` into `20300101T100000Z`, the form that iCalendar uses.
  const stamp = (iso: string) => iso.replace(/[-:]|\.\d+/g, '');
  return [
    ...['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//Acme Advisers//Samples//EN', `METHOD:${method}`, 'BEGIN:VEVENT'],
    ...[`UID:${uid}`, `SUMMARY:${subject}`, 'LOCATION:Room 2', 'DESCRIPTION:Please bring your own figures.'],
    `DTSTAMP:${stamp(ago(3, '09:30'))}`,
    `DTSTART:${stamp(ahead(days, '10:00'))}`,
    `DTEND:${stamp(ahead(days, '11:00'))}`,
    `ORGANIZER;CN=${organizer.name}:mailto:${organizer.address}`,
    ...attendees.map(({ name, address }) => `ATTENDEE;CN=${name};PARTSTAT=${status};RSVP=TRUE:mailto:${address}`),
    ...['END:VEVENT', 'END:VCALENDAR', ''],
  ].join('\r\n');
}

function addMails(mailbox: Mailbox): void {
  const { owner } = mailbox;
  // The later spreads win, so `more` can replace any default. The standard HTML is left out when a
  // plain text is given, or the mail would have both. A mail counts as read from its fourth day
  // on, unless `more` says otherwise.
  const add = (folder: string, days: number, from: Address, subject: string, more: Partial<Mail> = {}) => {
    const body = more.text ? {} : { html: `<p>Hello,</p><p>A short note on: ${subject}.</p><p>${from.name}</p>` };
    const fields = { from, to: [owner], subject, date: ago(days, '09:30'), isRead: days > 3, ...body, ...more };
    receive(mailbox, mailbox.folderAt(folder), fields);
  };
  const file = (name: string, type: string, data: Buffer) => ({ id: mailbox.newId(), name, type, data });

  // The picture's content id and the `cid:plan` in the HTML must stay equal, or the mail has no
  // picture to show in its text.
  add('Inbox', 1, wanda, 'Floor plan and price list', {
    cc: [konrad],
    html: '<p>Here is the new floor plan:</p><p><img src="cid:plan" alt="Floor plan"></p><p>Wanda</p>',
    files: [
      { ...file('plan.png', 'image/png', picture(120)), contentId: 'plan' },
      file('Price list.csv', 'text/csv', Buffer.from('Item,Price\nDesk,420\nChair,180\n')),
      file('Notes.txt', 'text/plain', Buffer.from('The movers come on Friday.\n')),
    ],
  });
  add('Inbox', 2, bruno, 'A plain note', { text: 'Hello Petra,\n\nIs 2 < 3 still true?\n\nBruno' });
  add('Inbox', 2, konrad, 'Grüße aus Köln', { text: 'Schöne Grüße aus dem Café.', charset: 'ISO-8859-1' });
  const attendees = [owner, bruno];
  const budget = { uid: 'budget', subject: 'Budget meeting', days: 3, organizer: wanda, attendees };
  const audit = { uid: 'audit', subject: 'Audit kick-off', days: 9, organizer: konrad, attendees };
  const tour = { uid: 'tour', subject: 'Lighthouse tour', days: 25, organizer: tamsin, attendees };
  // The owner organizes this meeting, so the mail about it further down is an attendee's reply and
  // not an invitation.
  const training = { uid: 'training', subject: 'Staff training', days: 30, organizer: owner, attendees: [konrad] };
  add('Inbox', 3, wanda, 'Budget meeting', { calendar: calendarText('REQUEST', budget) });
  add('Inbox', 4, konrad, 'Audit kick-off', { calendar: calendarText('REQUEST', audit) });
  add('Inbox', 6, tamsin, 'Cancelled: Lighthouse tour', { calendar: calendarText('CANCEL', tour) });
  add('Inbox', 6, konrad, 'Accepted: Staff training', { calendar: calendarText('REPLY', training, 'ACCEPTED') });
  // These two ids differ in letter case alone.
  const twin = mailbox.newId();
  add('Inbox', 5, tamsin, 'Lease, first version', { id: `a${twin}` });
  add('Inbox', 5, tamsin, 'Lease, second version', { id: `A${twin}` });
  // Starts from the number of mails already there, so the notices and the mails above count toward
  // the 60. The number is also the age in days and picks sender and topic by its remainders: 23
  // gives the fourth person, the fourth topic and the subject `Training dates 23`.
  for (let count = mailbox.mails.length; count < inboxSize; count++)
    add('Inbox', count, people[count % people.length]!, `${topics[count % topics.length]} ${count}`);

  add('Projects', 6, wanda, 'Project overview');
  add('Projects/Harbour', 2, bruno, 'Harbour survey');
  add('Projects/Harbour/Permits', 3, tamsin, 'Building permit');
  add('Receipts', 12, konrad, 'Train ticket');
  add('Sent', 4, owner, 'Agenda for Monday', { to: [wanda] });
  // At one day old this would count as unread, which does not suit a draft of one's own.
  add('Drafts', 1, owner, 'Thoughts on the offer', { to: [bruno], isRead: true });
  add('Trash', 20, tamsin, 'Old newsletter');
}

function addEvents(mailbox: Mailbox): void {
  // The numbers are days from today; the owner organizes the events that lie in the past.
  const events = { 'Year-end review': -30, 'Tax workshop': -4, 'Team breakfast': 1, 'Visit to the harbour': 20 };
  for (const [subject, days] of Object.entries(events))
    mailbox.addEvent({
      subject,
      description: `<p>${subject}, as agreed.</p>`,
      location: 'Main office',
      start: ahead(days, '09:00'),
      end: ahead(days, '10:30'),
      organizer: days < 0 ? mailbox.owner : wanda,
      attendees: [mailbox.owner, konrad].map((person) => ({ ...person, response: 'accepted' })),
    });

  // Takes the date from noon, so that a few hours between local time and UTC do not move it to the
  // next day. An all-day event ends at the midnight after its last day, so 17 to 18 is one day.
  const midnight = (days: number) => `${ahead(days, '12:00').slice(0, 10)}T00:00:00.000Z`;
  mailbox.addEvent({ subject: 'Office closed', start: midnight(17), end: midnight(18), isAllDay: true });
  // Negative minutes lie ahead: the call starts in 50 minutes and ends in 80. Its attendees show
  // the four possible answers.
  mailbox.addEvent({
    subject: 'Call about the lease',
    location: 'https://zoom.us/j/4711',
    start: minutesAgo(-50),
    end: minutesAgo(-80),
    organizer: tamsin,
    attendees: [
      { ...mailbox.owner, response: 'needsAction' },
      { ...wanda, response: 'accepted' },
      { ...konrad, response: 'tentative' },
      { ...bruno, response: 'declined' },
    ],
  });
}

/** Adds text files by path, with the folders on the way. */
function addFiles(mailbox: Mailbox, paths: string[], libraryId?: string): void {
  for (const path of paths) {
    // Undefined at the top of the path, then the id of the item just passed, so the next name is
    // put inside it.
    let parentId: string | undefined;
    for (const name of path.split('/')) {
      const place = { name, parentId, libraryId };
      // Name, parent and library must all agree. `Clients` is therefore made once for its two
      // paths, while an equal name in another place becomes an item of its own.
      let item = mailbox.files.find(
        (one) => one.name === name && one.parentId === parentId && one.libraryId === libraryId,
      );
      if (!item) {
        // A dot in the name makes a file. Without one, `false` spreads to nothing and the item has
        // neither type nor data, as for the folder `Empty`.
        const content = name.includes('.') && { type: 'text/plain', data: Buffer.from(`${name}\n`) };
        item = { id: mailbox.newId(), ...place, ...content, modified: ago(mailbox.files.length + 1, '14:00') };
        mailbox.files.push(item);
      }
      parentId = item.id;
    }
  }
}

export function fillSampleMailbox(mailbox: Mailbox, origin: string): void {
  addSampleNotices(mailbox, origin);
  addMails(mailbox);
  addEvents(mailbox);
  addFiles(mailbox, ['To do.txt', 'Clients/Overview.txt', 'Clients/Birnbaum/Contracts/Lease.txt', 'Empty']);
  // The first two contacts have a photo and the others none, so both cases occur.
  mailbox.contacts = people.map((person, index) => ({
    ...person,
    id: mailbox.newId(),
    photo: index < 2 ? picture(48) : undefined,
  }));
  if (mailbox.provider === 'google') {
    const add = (name: string, kind: string, isTrashed = false) => {
      const content = { type: `application/vnd.google-apps.${kind}`, data: Buffer.from(`${name}\n`) };
      mailbox.files.push({ id: mailbox.newId(), name, ...content, modified: ago(2, '11:00'), isTrashed });
    };
    add('Report', 'document');
    add('Macro', 'script');
    add('Old report', 'document', true);
    // Ends here for Google, as the folder and the libraries below are for Outlook alone.
    return;
  }

  mailbox.addFolder('Conversation History');
  const libraries = { Documents: ['Handbook.txt', 'Reports/First quarter.txt'], Templates: ['Letter.txt'] };
  for (const [name, paths] of Object.entries(libraries)) {
    // The id is handed on to the library's files and folders, which keeps them apart from the
    // owner's own files.
    const id = mailbox.newId();
    mailbox.libraries.push({ id, name });
    addFiles(mailbox, paths, id);
  }
}
