/*
 * Lets tests arrange and inspect the simulated mailboxes without going through a provider's API.
 * The mailbox routes find their mailbox by provider and owner and work on it directly. A given
 * mail is completed by `givenMail` and delivered by `receive`; an event comes in the provider's
 * own format and is converted to the common one. The route for tokens works on the grants instead
 * and needs no mailbox.
 */
import type * as Graph from '@microsoft/microsoft-graph-types';
import type { GoogleAttendee, GoogleEvent } from '#model/mail/google';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { receive } from './invitations.ts';
import type { Address, Attendee, Mail, Mailbox } from './Mailbox.ts';
import { rawOf, readAddresses, readMime } from './mime.ts';
import { mailboxOf } from './Outside.ts';
import { weeksOf } from './series.ts';

/**
 * `base64` wins over `text`, and a file with neither is empty.
 */
interface GivenFile {
  name: string;
  type?: string;
  text?: string;
  base64?: string;
  contentId?: string;
}

/**
 * Routes that read or delete pass their query here, the others their body.
 */
function requireMailbox({ world }: Call, { provider, owner }: { provider?: string; owner?: string }): Mailbox {
  if ((provider !== 'outlook' && provider !== 'google') || !owner)
    throw new Refusal('928', 'A mailbox needs an owner, and "outlook" or "google" as its provider.');
  return mailboxOf(world, provider, owner);
}

async function givenMail({ body }: Call, mailbox: Mailbox): Promise<Partial<Mail>> {
  // A raw mail brings its own sender, subject and files, so the fields that describe them are
  // ignored. Folder, read state and count still apply, because the route takes them itself.
  if (body.raw) return readMime(body.raw);
  const { subject = '', html, text, headers = {}, calendar } = body;
  const [from] = readAddresses(body.from);
  if (!from) throw new Refusal('928', 'A mail needs a sender.');
  const files = ((body.files ?? []) as GivenFile[]).map(({ name, type, text, base64, contentId }) => ({
    id: mailbox.newId(),
    name,
    type: type ?? 'application/octet-stream',
    data: base64 ? Buffer.from(base64, 'base64') : Buffer.from(text ?? ''),
    contentId,
  }));
  const to = body.to ? readAddresses(body.to) : [mailbox.owner];
  const date = new Date(body.date ?? Date.now()).toISOString();
  return { from, to, cc: readAddresses(body.cc), subject, html, text, headers, calendar, files, date };
}

/**
 * Graph's other answers, such as `none` or `notResponded`, are not listed and become
 * `needsAction`.
 */
const graphResponses: Record<string, Attendee['response']> = {
  accepted: 'accepted',
  tentativelyAccepted: 'tentative',
  declined: 'declined',
};

function addGraphEvent(mailbox: Mailbox, event: Graph.Event) {
  const person = ({ emailAddress }: Graph.Recipient): Address => ({
    name: emailAddress?.name ?? '',
    address: emailAddress?.address ?? '',
  });
  // Graph writes times without an offset and with more decimals than needed. The first 19
  // characters and a `Z` make `2030-01-01T10:00:00.0000000` 10:00 UTC. The time zone beside it is
  // not read, so events must be given in UTC. A missing time makes `toISOString` throw.
  const utc = (time?: Graph.DateTimeTimeZone | null) => new Date(`${time?.dateTime?.slice(0, 19)}Z`).toISOString();
  return mailbox.addEvent({
    id: event.id,
    uid: event.iCalUId ?? undefined,
    subject: event.subject ?? '',
    description: event.body?.content ?? undefined,
    location: event.location?.displayName ?? undefined,
    start: utc(event.start),
    end: utc(event.end),
    isAllDay: event.isAllDay === true,
    needsNoAnswer: event.responseRequested === false,
    organizer: event.organizer ? person(event.organizer) : undefined,
    attendees: (event.attendees ?? []).map((attendee) => ({
      ...person(attendee),
      response: graphResponses[attendee.status?.response ?? ''] ?? 'needsAction',
    })),
  });
}

function addGoogleEvent(mailbox: Mailbox, event: GoogleEvent) {
  const person = ({ displayName = '', email }: GoogleAttendee): Address => ({ name: displayName, address: email });
  // An all-day event has a `date` in place of a `dateTime`, and JavaScript reads a bare date as
  // midnight UTC.
  const utc = ({ dateTime, date }: GoogleEvent['start']) => new Date(dateTime ?? date ?? '').toISOString();
  return mailbox.addEvent({
    id: event.id,
    uid: event.iCalUID,
    subject: event.summary ?? '',
    description: event.description,
    location: event.location,
    start: utc(event.start),
    end: utc(event.end),
    isAllDay: !event.start.dateTime,
    weeks: weeksOf(event.recurrence?.[0]),
    plannedStart: event.originalStartTime && utc(event.originalStartTime),
    organizer: event.organizer && person(event.organizer),
    attendees: (event.attendees ?? []).map((one) => ({
      ...person(one),
      response: one.responseStatus ?? 'needsAction',
    })),
  });
}

export const outsideControlRoutes: Routes = {
  'POST /accounts': (call) => {
    requireMailbox(call, call.body).hasMailbox = call.body.hasMailbox;
  },
  'POST /mailbox': async (call) => {
    const { id, folder = 'Inbox', isRead = false, count = 1 } = call.body;
    const mailbox = requireMailbox(call, call.body);
    // The mail is built once and its fields are shared by the copies, so their files have the same
    // ids. Only the first copy takes the given id, since two mails must not have the same one.
    const fields = { ...(await givenMail(call, mailbox)), isRead };
    const mails = Array.from({ length: count }, (_, index) =>
      receive(mailbox, mailbox.folderAt(folder), { ...fields, id: index === 0 ? id : undefined }),
    );
    return { id: mails[0]?.id };
  },
  'GET /mailbox': (call) => {
    const mailbox = requireMailbox(call, Object.fromEntries(call.query));
    const mails = mailbox.mails.map((mail) => {
      const { id, threadId, subject, isRead, to } = mail;
      // A mail can lie in several folders, as with Gmail's labels; `folder` repeats the first of
      // them.
      const folders = mail.folderIds.map((folderId) => mailbox.pathOf(folderId));
      const files = mail.files.map(({ name }) => name);
      return { id, threadId, folder: folders[0], folders, subject, isRead, to, files, raw: rawOf(mail) };
    });
    return { mails, events: mailbox.events };
  },
  'PUT /mailbox': (call) => {
    const mailbox = requireMailbox(call, call.body);
    const { id, html } = call.body;
    const mail = mailbox.mails.find((one) => one.id === id);
    if (!mail) throw new Refusal('928', 'There is no such mail.');
    // Imitates Gmail, where a changed draft gets a new message id but keeps its draft id. Mail
    // `m1` becomes draft `r-m1` on the first change, and later changes keep that name. For Outlook
    // this is `false`, which `Object.assign` skips, so the id stays.
    const ids = mailbox.provider === 'google' && { id: mailbox.newId(), draftId: mail.draftId ?? `r-${mail.id}` };
    // The plain text and the raw source describe the old content and have to go with it.
    Object.assign(mail, { html, text: undefined, raw: undefined }, ids);
    return { id: mail.id };
  },
  'DELETE /mailbox': (call) => {
    const mailbox = requireMailbox(call, Object.fromEntries(call.query));
    mailbox.mails = mailbox.mails.filter(({ id }) => id !== call.query.get('id'));
  },
  'POST /events': (call) => {
    const mailbox = requireMailbox(call, call.body);
    const add = mailbox.provider === 'outlook' ? addGraphEvent : addGoogleEvent;
    const { event, count = 1 } = call.body;
    const events = Array.from({ length: count }, (_, index) =>
      add(mailbox, index === 0 ? event : { ...event, id: undefined }),
    );
    return { id: events[0]?.id };
  },
  'POST /contacts': (call) => {
    const mailbox = requireMailbox(call, call.body);
    for (let number = 1; number <= call.body.count; number++)
      mailbox.contacts.push({ id: mailbox.newId(), name: `Contact ${number}`, address: `c${number}@bulk.example` });
  },
  'DELETE /tokens': ({ world: { outside }, query }) => {
    const kinds = query.get('refresh') === 'true' ? ['access', 'refresh'] : ['access'];
    // Without an `emailAddress` a grant's owner is compared with itself, so the tokens of all
    // owners go. A Map allows deleting entries while it is being read.
    for (const [token, { kind, owner }] of outside.grants)
      if (kinds.includes(kind) && owner === (query.get('emailAddress') ?? owner)) outside.grants.delete(token);
  },
};
