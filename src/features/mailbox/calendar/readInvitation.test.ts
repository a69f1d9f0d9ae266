import { expect, it } from 'vitest';
import { readInvitation } from './readInvitation';

const calendar = (method: string, ...answers: string[]) =>
  [
    ...['BEGIN:VCALENDAR', method && `METHOD:${method}`, 'BEGIN:VEVENT', 'UID:budget'],
    ...answers.map((answer) => `ATTENDEE;PARTSTAT=${answer}:mailto:ann@x.example`),
    ...['END:VEVENT', 'END:VCALENDAR'],
  ]
    .filter(Boolean)
    .join('\r\n');

it.each([
  [calendar('REQUEST', 'ACCEPTED'), 'request'],
  [calendar('REPLY', 'ACCEPTED', 'DECLINED', 'NEEDS-ACTION'), 'decline'],
  [calendar('REPLY'), 'event'],
  [calendar('CANCEL'), 'cancel'],
  [calendar('PUBLISH'), 'event'],
  [calendar(''), undefined],
  [calendar('REQUEST').slice(0, 40), undefined],
])('reads %j as %s', (text, messageType) => {
  expect(readInvitation(text)?.messageType).toBe(messageType);
});
