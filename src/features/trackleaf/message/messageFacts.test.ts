import { expect, it } from 'vitest';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import { failure } from '#service/transport/answer';
import { future, messageRecord, past } from '../testing/records';
import { messageFacts } from './messageFacts';
import { statusLabel } from './messageStatus';

const fyeo = { messageOptions: { fyeoType: 'UniquePassword' as const } };
const accounting = (...pairs: string[][]) => ({
  extensions: pairs.map(([name = '', value = '']) => ({ name, value })),
});

it.each<[MessageAnswer, string, RegExp | undefined]>([
  [{ expiryDate: past }, 'Status:', /^Expired$/],
  [{ status: 'Recalled', recallDate: past }, 'Status:', /^Recalled\nJan 0\d 2020/],
  [{ expiryGroup: 'OnceOnly' }, 'Expiry:', /^Self-destruct$/],
  [{ retentionDate: future }, 'Retention:', /2999/],
  [{ retentionDate: past }, 'Retention:', /^Shredded$/],
  [{}, 'Retention:', /^N\/A$/],
  [{ ...fyeo, ...failure('37', '') }, 'Retention:', undefined],
  [{ sender: { email: 'a.b@x.org' } }, 'Originator:', /^a\.b$/],
  [accounting(['quickbooks', '1'], ['transaction', 'bill'], ['bill', '42']), 'QB NO.:', /^42$/],
  [accounting(['quickbooks', '1'], ['transaction', 'bill']), 'QB NO.:', undefined],
])('of %j, the row %s reads %s', (record, label, expected) => {
  const value = messageFacts(messageRecord(record), '').find((fact) => fact.label === label)?.value;
  expect(value).toEqual(expected && expect.stringMatching(expected));
});

it('shows only the dates of a campaign', () => {
  const labels = messageFacts(messageRecord(), '', true).map(({ label }) => label);
  expect(labels).toEqual(['Delivered:', 'Expiry:', 'Retention:']);
});

it.each<[MessageAnswer, string[]]>([
  [{}, []],
  [{ ...fyeo, expiryDate: past }, ['expired', 'fyeo']],
  [{ ...fyeo, expiryDate: past, status: 'Recalled' }, ['recalled']],
  [{ status: 'Shredded' }, ['shredded']],
  [{ messageOptions: { fyeoType: 'AccountPassword' } }, ['confidential']],
])('labels %j as %j', (record, expected) => expect(statusLabel(messageRecord(record))).toEqual(expected));
