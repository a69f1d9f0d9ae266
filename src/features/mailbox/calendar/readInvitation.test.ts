import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { readInvitation } from './readInvitation';

beforeEach(() => void vi.stubEnv('TZ', 'America/Chicago'));
afterEach(() => void vi.unstubAllEnvs());

const calendar = (head: string[], ...event: string[]) =>
  ['BEGIN:VCALENDAR', ...head, 'BEGIN:VEVENT', 'UID:budget', ...event, 'END:VEVENT', 'END:VCALENDAR'].join('\r\n');
const withMethod = (method: string, ...answers: string[]) =>
  calendar([`METHOD:${method}`], ...answers.map((answer) => `ATTENDEE;PARTSTAT=${answer}:mailto:ann@x.example`));

it.each([
  [withMethod('Request', 'ACCEPTED'), 'request'],
  [withMethod('REPLY', 'ACCEPTED', 'DECLINED', 'NEEDS-ACTION'), 'decline'],
  [withMethod('REPLY'), 'event'],
  [withMethod('CANCEL'), 'cancel'],
  [withMethod('PUBLISH'), 'event'],
  [calendar([]), 'event'],
  [withMethod('REQUEST').slice(0, 40), undefined],
  ['BEGIN:VCALENDAR\r\nMETHOD:REQUEST\r\nEND:VCALENDAR', undefined],
  ['', undefined],
])('reads %j as %s', (text, type) => {
  expect(readInvitation(text)?.type).toBe(type);
});

it('reads the people, the notes and a duration', () => {
  const text = calendar(
    [],
    'ORGANIZER;CN="Öz, Zoë":MAILTO:zoe@x.example',
    'ATTENDEE;CN=Ann;PARTSTAT=TENTATIVE:mailto:ann@x.example',
    'ATTENDEE:mailto:bob@x.example',
    'DESCRIPTION:\\n\\na\\n\\nb',
    'DTSTART:20300501T100000Z',
    'DURATION:PT90M',
  );
  expect(readInvitation(text)).toMatchObject({
    from: { name: 'Öz, Zoë', address: 'zoe@x.example' },
    attendees: [
      { name: 'Ann', address: 'ann@x.example', status: 'maybe' },
      { name: '', address: 'bob@x.example', status: undefined },
    ],
    notes: { content: 'a<br/><br/>b' },
    end: Date.parse('2030-05-01T11:30Z'),
  });
});

it('drops the characters that would write an address backwards', () => {
  const text = calendar([], 'ORGANIZER;CN=\u202eAnn:mailto:\u2067\u2066e\u2069ve@x.example', 'SUMMARY:\u202eTea');
  expect(readInvitation(text)).toMatchObject({ from: { name: 'Ann', address: 'eve@x.example' }, subject: 'Tea' });
});

const moved = 'RECURRENCE-ID;TZID=Europe/Berlin:20300108T110000';
it.each([
  ['one date of a series', [moved], Date.parse('2030-01-08T10:00Z')],
  ['a series that comes after its moved date', [moved, 'END:VEVENT', 'BEGIN:VEVENT', 'UID:budget'], undefined],
])('tells when the meeting was planned: %s', (_, lines, plannedStart) => {
  expect(readInvitation(calendar([], ...lines))).toMatchObject({ iCalUID: 'budget', plannedStart });
});

const observance = (kind: string, time: string, offset: string, rule: string) => [
  `BEGIN:${kind}`,
  `DTSTART:16010101T${time}`,
  `TZOFFSETTO:${offset}`,
  `RRULE:${rule}`,
  `END:${kind}`,
];
const zone = (name: string, summerRule = 'FREQ=YEARLY;BYDAY=-1SU;BYMONTH=3') => [
  'BEGIN:VTIMEZONE',
  `TZID:${name}`,
  ...observance('STANDARD', '030000', '+0100', 'FREQ=YEARLY;BYDAY=1SU;BYMONTH=11'),
  ...observance('DAYLIGHT', '020000', '+0200', summerRule),
  'END:VTIMEZONE',
];

it.each([
  ['a day', [], ';VALUE=DATE:20300501', '2030-05-01T05:00Z'],
  ['a floating time', [], ':20300501T100000', '2030-05-01T15:00Z'],
  ['a known zone', [], ';TZID=Asia/Kolkata:20300501T100000', '2030-05-01T04:30Z'],
  ['a known zone, soon after its change', [], ';TZID=America/New_York:20300310T033000', '2030-03-10T07:30Z'],
  ['a known zone, whatever is declared', zone('UTC'), ';TZID=UTC:20300501T100000', '2030-05-01T10:00Z'],
  ['an unknown zone', [], ';TZID=West:20300501T100000', '2030-05-01T15:00Z'],
  ['a declared zone in January', zone('West'), ';TZID=West:20300101T100000', '2030-01-01T09:00Z'],
  ['the day before its summer time', zone('West'), ';TZID=West:20300330T100000', '2030-03-30T09:00Z'],
  ['the first day of it', zone('West'), ';TZID=West:20300331T100000', '2030-03-31T08:00Z'],
  ['the last day of it', zone('West'), ';TZID=West:20301102T100000', '2030-11-02T08:00Z'],
  ['the day after it', zone('West'), ';TZID=West:20301103T100000', '2030-11-03T09:00Z'],
  ['a zone with an endless rule', zone('West', 'FREQ=MINUTELY'), ';TZID=West:20300501T100000', '2030-05-01T15:00Z'],
])('resolves %s', (_, head, start, expected) => {
  expect(readInvitation(calendar(head, `DTSTART${start}`))?.start).toBe(Date.parse(expected));
});
