import { expect, it } from 'vitest';
import { saysAll } from './saysAll';

const plain = (content: string) => ({ content, isHtml: false });
const html = (content: string) => ({ content, isHtml: true });
const call = 'https://call.example/4711?a=1&b=2';
const mail = html(
  `<p>Hello <b>P</b>etra,</p><ul><li>Agenda</li></ul><a href="${call.replace('&', '&amp;')}">Join now</a>`,
);

it.each([
  ['the same text, with its link written out', mail, plain(`Hello Petra,\n\n * Agenda\n\nJoin now<${call}>`), true],
  ['a part of the text', mail, html('Agenda<br/>'), true],
  ['further words', mail, plain('Agenda and minutes'), false],
  ['another link', mail, plain('Join now<https://call.example/4712>'), false],
  ['nothing but a link that the text lacks', plain('Join now'), plain(call), false],
])('compares a text with %s', (_, text, other, expected) => {
  expect(saysAll(text, other)).toBe(expected);
});
