import { describe, expect, it } from 'vitest';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { destinationOf, showsMeeting } from '../reading/destination';
import type { Carried } from './carried';
import type { OutsideMailRecord } from './MailProvider';
import { closedState, recognize } from './mailRow';

const [linked, marked, penGuid, otherPortal] = ['a', 'b', 'c', 'd'].map((digit) => digit.repeat(32)) as string[];
const portal = { penCode: 'acme', penGuid: penGuid! };
const petra = 'petra@acme.example';
const own = { message: 'BBBBBBBB-BBBB-BBBB-BBBB-BBBBBBBBBBBB', portal: penGuid };
const foreign = { ...own, portal: otherPortal };
const link = (more = {}) => ({ portalCode: 'ACME', guid: linked, recipient: undefined, ...more });
const to = (address: string) => ({ toRecipients: [{ emailAddress: { address } }] });

const mailWith = (carried: Partial<Carried>, more: Partial<OutsideMailRecord> = {}): OutsideMailRecord => ({
  id: 'mail',
  displayName: 'Eve <eve@x.example>',
  date: '',
  isRead: false,
  body: { content: '', isHtml: false },
  carried: { markers: {}, ...carried },
  ...more,
});

describe('recognize', () => {
  it.each([
    ['google', {}, 'basic', undefined],
    ['google', { markers: own }, 'secure-portal', marked],
    ['google', { markers: own, link: link() }, 'secure-portal', linked],
    ['outlook', { markers: own, link: link() }, 'secure-portal', marked],
    ['google', { markers: foreign }, 'secure', undefined],
    ['google', { markers: { portal: penGuid } }, 'basic-portal', undefined],
    ['outlook', { markers: { ...own, message: '../x' } }, 'secure', undefined],
    ['outlook', { link: link({ guid: undefined }) }, 'secure', undefined],
    ['outlook', { link: link({ portalCode: 'globex' }) }, 'secure', undefined],
    ['google', { calendar: {} }, 'event', undefined],
    ['google', { calendar: {}, markers: own }, 'secure-portal', marked],
    ['google', { calendar: {}, link: link() }, 'secure-portal', linked],
    ['outlook', { calendar: {}, link: link() }, 'event', linked],
  ] as const)('%s with %j gives a row of type %s', (prefix, carried, type, lookedUp) => {
    const { row, isOwn } = recognize(mailWith(carried), { prefix, action: '' }, portal);
    expect([row.type, isOwn && row.secureGuid]).toEqual([type, lookedUp]);
  });
});

describe('destinationOf', () => {
  const reader = {
    ...portal,
    emailAddress: petra,
    outlookAddress: petra,
    folder: 'inbox',
    isCalendarEventEnabled: true,
  };

  it.each([
    ['google', { markers: own }, to('Petra@Acme.example'), marked, false],
    ['google', { markers: own }, to('other@x.example'), undefined, false],
    ['google', { markers: own }, { ...to('other@x.example'), displayName: `P <${petra}>` }, marked, false],
    ['google', { markers: { ...own, owner: petra } }, to('other@x.example'), marked, false],
    ['google', { markers: foreign, link: link({ portalCode: 'globex' }) }, {}, undefined, true],
    ['google', { link: link({ recipient: 'other@x.example' }) }, {}, undefined, false],
    ['outlook', { link: link({ recipient: 'PETRA@acme.example' }) }, {}, linked, false],
    ['outlook', { link: link({ recipient: 'other@x.example' }), markers: own }, {}, undefined, false],
    ['outlook', { markers: own }, to('other@x.example'), marked, false],
    ['outlook', { markers: { ...own, isQuoted: true } }, {}, undefined, false],
    ['outlook', { markers: foreign }, {}, undefined, false],
  ] as const)('%s with %j and %j opens %s', (prefix, carried, more, opened, isLoginNeeded) => {
    const { messageGuid, needsLogin } = destinationOf(mailWith(carried, more), prefix, reader);
    expect([messageGuid, needsLogin]).toEqual([opened, isLoginNeeded]);
  });

  it('opens a link for somebody else from the sent mails', () => {
    const mail = mailWith({ link: link({ recipient: 'other@x.example' }) });
    expect(destinationOf(mail, 'outlook', { ...reader, folder: 'sent items' }).messageGuid).toBe(linked);
  });

  it.each([
    ['google', undefined, {}, false],
    ['google', {}, { isCalendarEventEnabled: false }, true],
    ['outlook', {}, {}, true],
    ['outlook', {}, { isCalendarEventEnabled: false }, false],
    ['outlook', {}, { outlookAddress: 'eve@x.example' }, false],
  ] as const)('in %s, shows the meeting %j to %j: %s', (prefix, calendar, more, isShown) => {
    const decline = { meetingMessageType: 'meetingDeclined', senderAddress: 'eve@x.example' };
    expect(showsMeeting(mailWith({ calendar }, decline), prefix, { ...reader, ...more })).toBe(isShown);
  });
});

it.each([
  [{ status: 'Recalled', retentionDate: '2001-01-01' }, 'recalled'],
  [{ status: 'Expired', retentionDate: '2001-01-01' }, 'shredded'],
  [{ status: 'Expired', messageOptions: { fyeoType: 'UniquePassword' } }, 'expire'],
  [{ status: 'Active', retentionDate: '2999-01-01' }, undefined],
])('the closed state of %j is %s', (record, state) => {
  expect(closedState(record as MessageListItem)).toBe(state);
});
