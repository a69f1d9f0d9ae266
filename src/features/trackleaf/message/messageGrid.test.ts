import { afterEach, describe, expect, it } from 'vitest';
import { Locale } from '#locale/Locale';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { pageOwner } from '#service/session/pageOwner';
import { answerLines } from '../grid/answerLines';
import type { ShownMessage } from '../Sheet';
import { ann, bob, event, future, messageRecord, past, sender, viewer } from '../testing/records';
import { messageGrid } from './messageGrid';

const gridOf = (record: MessageAnswer = {}, who = viewer(sender), state: Partial<ShownMessage> = {}) =>
  messageGrid(
    {
      kind: 'message',
      guid: 'm1',
      record: messageRecord(record),
      isLocked: false,
      ownActs: new Set(),
      tracking: [],
      ...state,
    },
    who,
  );
type Grid = ReturnType<typeof gridOf>;
/** The deciding mark of each cell in a row; "-" for none. */
const marks = (grid: Grid, row = 0) => grid.rows[row]!.cells.map((cell) => cell.marks[0] ?? '-').join(' ');
const all = (mark: string) => Array(6).fill(mark).join(' ');
const counts = (grid: Grid) => grid.totals.map(({ count, label }) => `${count} ${label}`);
const restricted = { isAdvancedTrackingEnabled: false };

describe('cells', () => {
  it.each<[string, Grid, string, RegExp]>([
    ['recalled', gridOf({}, viewer(bob), { kind: 'recall' }), 'recall', /has been recalled/],
    ['not tracked', gridOf({ messageOptions: { allowTracking: false } }), 'noShareTracking', /deactivated/],
    [
      'not shared',
      gridOf({ messageOptions: { shareTracking: false } }, viewer(bob)),
      'noShareTracking',
      /not being shared/,
    ],
    ['expired', gridOf({ status: 'Expired' }, viewer(bob)), 'message-expired', /has expired/],
    ['past its expiry date', gridOf({ expiryDate: past }), 'message-expired', /has expired/],
    ['shredded', gridOf({ status: 'Shredded' }), 'message-shredded', /shredded/],
    [
      'on a portal without tracking',
      gridOf({}, viewer(sender, { isMessageTrackingEnabled: false })),
      'secure-email-disabled',
      /administrator/,
    ],
  ])('marks and explains every cell of a message that is %s', (_, grid, mark, explanation) => {
    expect(marks(grid)).toBe(all(mark));
    for (const { tip } of grid.rows[0]!.cells) expect(JSON.stringify(tip)).toMatch(explanation);
  });

  it.each<[string, Grid, string]>([
    ['a locked message', gridOf({}, viewer(bob), { isLocked: true }), all('password-locked')],
    ['unshared tracking to the sender', gridOf({ messageOptions: { shareTracking: false } }), all('-')],
    ['both freezes', gridOf({ messageOptions: { allowReply: false, allowForward: false } }), '- - disable disable - -'],
    ['own acts', gridOf({}, viewer(ann), { ownActs: new Set(['printed']) }), '- - - - active -'],
    ['no own acts in other rows', gridOf({}, viewer(bob), { ownActs: new Set(['printed']) }), all('-')],
  ])('shows %s', (_, grid, expected) => expect(marks(grid)).toBe(expected));

  it('shows a restricted guest only the reading of others, and everything of their own but forwards', () => {
    const types = ['MessageReceived', 'MessageForwarded', 'MessagePrinted'];
    const tracking = [ann, bob].flatMap((who) => types.map((type) => event(type, who)));
    const grid = gridOf({}, viewer(bob, restricted, true), { tracking });
    expect(marks(grid, 0)).toBe('- active disabled disabled disabled disabled');
    expect(marks(grid, 1)).toBe('- active - disabled active -');
    expect(grid.rows[0]!.cells[3]!.tip).toMatchObject({ tip: { title: Locale.ViewCompose.UNABLE_FORWARD.TITLE } });
    expect(counts(grid)).toEqual(['2 of 2 100%', 'N/A 0%', 'N/A 0%']);
  });

  it('tells addresses apart that differ only in punctuation, and takes the date of the last record', () => {
    const to = [{ email: 'a.b@x.org' }, { email: 'ab@x.org' }];
    const tracking = [event('MessageReviewed', 'AB@x.org'), event('MessageReviewed', 'ab@x.org', { date: future })];
    const grid = gridOf({ to, cc: [] }, viewer(sender), { tracking });
    expect(grid.rows.map(({ cells }) => cells[0]!.date)).toEqual([undefined, future]);
    expect(grid.reminders?.pending).toEqual(['a.b@x.org']);
  });
});

describe('totals', () => {
  it('counts each listed recipient once, and nobody else', () => {
    const tracking = [ann, ann, sender, 'stranger@x.org'].map((who) => event('MessageReceived', who));
    const grid = gridOf({ bcc: [{ email: ann }, { email: 'cy@x.org' }] }, viewer(sender), { tracking });
    expect(grid.heading).toBe('5 Participants');
    expect(counts(grid)).toEqual(['1 of 3 33%', '0 of 3 0%', '0 of 3 0%']);
  });

  it.each<[string, Grid, string]>([
    ['without recipients', gridOf({ to: [], cc: [] }), '0 of 0 0%'],
    ['while the tracking is unknown', gridOf({}, viewer(sender), { tracking: undefined }), 'N/A 0%'],
    ['if the tracking is not shared', gridOf({ messageOptions: { shareTracking: false } }), 'N/A 0%'],
  ])('%s', (_, grid, expected) => expect(counts(grid)[0]).toBe(expected));
});

it.each<[string, Grid]>([
  ['to a recipient', gridOf({}, viewer(ann))],
  ['before the tracking is known', gridOf({}, viewer(sender), { tracking: undefined })],
  ['without manual reminders', gridOf({}, viewer(sender, { isESignatureManualRemindersEnabled: false }))],
  ['for a draft', gridOf({ status: 'Draft' })],
])('offers no resend %s', (_, grid) => expect(JSON.stringify(grid.rows)).not.toContain('reminder'));

describe('the recipients of replies and forwards', () => {
  const people = (count: number) => Array.from({ length: count }, (_, index) => ({ email: `p${index}@x.org` }));
  const answer = (type: string, relatedMessageRecipients = people(2)) =>
    event(type, ann, { ownerUserEmail: sender, relatedMessageGuid: 'r1', relatedMessageRecipients });

  afterEach(() => {
    pageOwner.emailAddress = undefined;
  });

  it.each([
    ['MessageReplied', ann, ['r1', undefined]],
    ['MessageReplied', 'p1@x.org', ['r1', undefined]],
    ['MessageReplied', bob, []],
    ['MessageForwarded', ann, ['r1', undefined]],
    ['MessageForwarded', sender, [undefined, undefined]],
    ['MessageForwarded', 'p1@x.org', []],
  ])('%s, seen by %s', (type, who, openable) => {
    pageOwner.emailAddress = who;
    const { date, lines } = answerLines([answer(type)]);
    expect(lines.map(({ messageGuid }) => messageGuid)).toEqual(openable);
    expect(date).toBe(openable.length > 0 ? undefined : past);
  });

  it('lists ten at most', () => {
    pageOwner.emailAddress = ann;
    expect(answerLines([answer('MessageForwarded', people(12))]).lines).toHaveLength(10);
  });
});
