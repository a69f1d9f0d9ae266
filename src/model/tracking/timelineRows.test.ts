import { beforeEach, expect, it } from 'vitest';
import type { TrackingRecord } from '#service/ServiceTracking';
import { fakePortal, GUSTAV, PETRA } from '../testing/fakePortal';
import { actorName, type TrackedItem, timelineRows } from './timelineRows';

const message = { kind: 'message', guid: '1', record: { cc: [{ email: GUSTAV }] } } as TrackedItem;

const event = (trackingType: string, time = '10:00:00', more: Partial<TrackingRecord> = {}): TrackingRecord => ({
  trackingType,
  date: `2026-03-05T${time}Z`,
  actorUserEmail: GUSTAV,
  ownerUserEmail: GUSTAV,
  ...more,
});

const actions = (...args: Parameters<typeof timelineRows>) => timelineRows(...args).map(({ action }) => action);

beforeEach(() => fakePortal({ permissions: { isAdvancedTrackingEnabled: true } }));

it('merges the readings of one person and clock minute on screen, but not on paper', () => {
  const records = [
    event('MessageReviewed', '10:00:01'),
    event('MessageReviewed', '10:00:20'),
    event('MessageReviewed', '10:00:30', { actorUserEmail: PETRA, ownerUserEmail: PETRA }),
    event('MessageReceived', '10:00:59'),
    event('MessageReceived', '10:01:00'),
  ];
  expect(actions(message, records)).toEqual(['MessageReceived', 'MessageReviewed', 'MessageReceivedMessageReviewed']);
  expect(actions(message, records, { printMode: true })).toHaveLength(5);
});

it("drops sending and acts on a stranger's copy, apart from a recall", () => {
  const onStranger = { actorUserEmail: PETRA, ownerUserEmail: 'else@where.example' };
  const records = [
    event('MessageSent'),
    event('MessageDeleted', '10:00:00', onStranger),
    event('MessageRecalled', '10:00:00', onStranger),
    event('MessageArchived', '10:00:00', { actorUserEmail: PETRA }),
  ];
  expect(actions(message, records)).toEqual(['MessageRecalled', 'MessageArchived']);
});

it('lists only readings without advanced tracking', () => {
  fakePortal();
  expect(actions(message, [event('MessagePrinted'), event('MessageReceived')])).toEqual(['MessageReceived']);
});

it.each([
  ['file', 'xx', ['AttachmentReviewed', 'AttachmentPreviewed', 'AttachmentDownloaded']],
  ['document', null, ['AttachmentPreviewed', 'AttachmentDownloaded']],
  ['file', 'DL', ['AttachmentDownloaded']],
] as const)('lists the events of a %s with the sub-action %s', (kind, subAction, expected) => {
  const records = ['Sent', 'EsignSent', 'Reviewed', 'Previewed', 'Downloaded'].map((act) => event(`Attachment${act}`));
  expect(actions({ kind, guid: '1' }, records, { subAction })).toEqual(expected);
});

it.each([
  [{ contacts: [{ email: GUSTAV, firstName: 'Gus', lastName: 'G' }] }, 'Gus G'],
  [{ contacts: [{ email: GUSTAV }] }, GUSTAV],
  [{}, 'Gustav Gastmann'],
  [{ permissions: { isHideEmailEnabled: true } }, '-unknown-'],
])('names the actor with %o', (scene, name) => {
  fakePortal(scene);
  expect(actorName(event('MessagePrinted', '10:00:00', { actorUserName: 'Gustav Gastmann' }))).toBe(name);
});
