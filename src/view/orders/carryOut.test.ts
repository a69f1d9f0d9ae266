import { afterEach, expect, it, vi } from 'vitest';
import type { AlertOptions } from '#app/alert';
import { hasUnsavedWork, type Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { failure } from '#service/transport/answer';
import { carryOut, RECOVERED, tellUndone } from './carryOut';
import { UNCONFIRMED } from './orderNotices';

const context = {};
const order: Order = { kind: 'message', guid: 'a', name: 'Clocks' };

afterEach(() => {
  vent.destroy(context);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it.each([
  ['Active', RECOVERED],
  ['Draft', failure(0, 'error')],
])('asks until the service says what has become of an order whose answer was lost: %s', async (status, outcome) => {
  vi.useFakeTimers();
  const alerts: AlertOptions[] = [];
  vent.on('alert:event', (notice) => alerts.push(notice), context);
  const answers = [failure(0, 'error'), failure(504, ''), { status }];
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation((_, done) => void done!(answers.shift() as never, {}));

  const settled = carryOut(order, async () => failure(0, 'timeout'));
  await vi.advanceTimersByTimeAsync(15_000);
  expect(alerts.map(({ text }) => text)).toEqual([expect.stringContaining('may have been sent: Clocks')]);
  expect([hasUnsavedWork(), alerts[0]!.signal!.aborted]).toEqual([true, false]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect([await settled, hasUnsavedWork(), alerts[0]!.signal!.aborted]).toEqual([outcome, false, true]);
});

const missing = { status: 404, error: { code: 'ErrorItemNotFound' } };

it.each<[string, object, object]>([
  ['has a new id in its new folder', missing, RECOVERED],
  ['is where it was', {}, failure(0, 'error')],
  ['has the new label alone', { labelIds: ['Receipts'] }, RECOVERED],
  ['has both labels', { labelIds: ['INBOX', 'Receipts'] }, failure(0, 'error')],
  ['is out of reach', { error: { code: 'NotConnected' } }, failure(0, UNCONFIRMED)],
])('finds out in the mailbox whether its mails were moved, if the last one %s', async (_, last, outcome) => {
  const answers = [missing, last];
  vent.on('outlook:get:message', (_id, done) => done?.(answers.shift() as never), context);
  const move: Order = { kind: 'move', guids: ['a', 'b'], mailbox: 'outlook', label: 'Receipts', source: 'INBOX' };
  expect(await carryOut(move, async () => failure(0, 'error'))).toEqual(outcome);
});

it.each([
  ['a message', order, failure(0, 'error'), 'error'],
  ['a message for which the service has taken too long', order, failure(0, 'timeout'), UNCONFIRMED],
  ['a message for which the gateway has waited too long', order, failure(504, ''), UNCONFIRMED],
  ['a campaign, whose status may be behind', { ...order, kind: 'campaign' } as const, failure(0, 'error'), UNCONFIRMED],
])('takes %s for undone at once only if nothing can follow', async (_, ordered, answer, outcome) => {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation((_, done) => void done!({ status: 'Draft' } as never, {}));
  const campaign = { results: [{ status: 'NotStarted' }] };
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation((_, done) => void done!(campaign as never, {}));
  const recipients = { results: [] };
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(
    (_, done) => void done!(recipients as never, {}),
  );
  expect(await carryOut(ordered, async () => answer)).toEqual(failure(0, outcome));
});

it.each([
  ['none', [], RECOVERED],
  ['some', [{ email: 'ann@x.example' }], failure(0, 'error')],
])('tells by the recipients that a campaign still has whether it was recalled: %s', async (_, results, outcome) => {
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(
    (_, done) => void done!({ results } as never, {}),
  );
  expect(await carryOut({ kind: 'removal', guid: 'a' }, async () => failure(0, 'error'))).toEqual(outcome);
});

it('says of an order that the service cannot look up that it may have been carried out', async () => {
  const alerts: AlertOptions[] = [];
  vent.on('alert:event', (notice) => alerts.push(notice), context);
  const reminder: Order = { kind: 'reminder', name: 'ann@x.example' };
  const answer = await carryOut(reminder, async () => failure(0, 'error'));
  if (answer.responseStatus) tellUndone(reminder, answer);
  expect(alerts).toEqual([
    expect.objectContaining({ text: expect.stringContaining('may have been sent'), orders: [reminder] }),
  ]);
});
