import { expect, it } from 'vitest';
import { writeJsv } from '#service/transport/jsv';
import { readJsv } from './jsv.ts';

it.each([
  [{ types: 'Inbox' }, '{types:Inbox}'],
  [{ types: ['Inbox'] }, '{types:[Inbox]}'],
  [{ LabelGuids: ['a-1'], types: ['Inbox', 'Sent'] }, '{LabelGuids:[a-1],types:[Inbox,Sent]}'],
  [{ searchCriteria: 'a, "b"' }, '{searchCriteria:"a, ""b"""}'],
  [{ a: '{', b: '}', c: '[', d: ']', e: '"' }, '{a:"{",b:"}",c:"[",d:"]",e:""""}'],
  [{ earliestDate: '2020-07-31T10:52:00.000Z', text: 'a:b c' }, '{earliestDate:2020-07-31T10:52:00.000Z,text:a:b c}'],
  [{ a: { b: [{ c: 'd' }, ['e']] }, f: 'g' }, '{a:{b:[{c:d},[e]]},f:g}'],
  [{ messageGuids: [], sort: {} }, '{messageGuids:[],sort:{}}'],
  [{}, '{}'],
  ['a:b', 'a:b'],
  ['a,b', '"a,b"'],
  ['', ''],
])('round-trips %j', (value, text) => {
  expect(writeJsv(value)).toBe(text);
  expect(readJsv(text)).toEqual(value);
});

it('omits empty values, and serializes numbers, booleans and dates as text', () => {
  const value = { a: '', b: undefined, c: null, d: () => 1, e: [1, '', null, 2.5], f: true, g: false, h: 0 };
  expect(writeJsv(value)).toBe('{e:[1,2.5],f:True,g:False,h:0}');
  expect(writeJsv({ date: new Date(0) })).toBe('{date:1970-01-01T00:00:00.000Z}');
});

it.each(['{a:b', '{a', '[a,b', '{a:"b', '[a}', '{a:[b,{c:d'])('terminates on the malformed input %s', (text) => {
  expect(JSON.stringify(readJsv(text))).toContain('a');
});
