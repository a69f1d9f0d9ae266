import { expect, it } from 'vitest';
import { parseAddresses } from './mailAddresses';

it.each<[string | undefined, string[]]>([
  ['"Probe, Petra" <p@acme.example>, g@acme.example', ['Probe, Petra|p@acme.example', '|g@acme.example']],
  ['=?ISO-8859-1?Q?Ren=E9?= <r@acme.example>', ['René|r@acme.example']],
  ['=?UTF-8?Q?=E2=80=AEAnn?= <r@acme.example>', ['Ann|r@acme.example']],
  ['=?UTF-8?Q?x=2C_evil=40other=2Eexample?= <r@acme.example>', ['x, evil@other.example|r@acme.example']],
  ['Team: a@acme.example, B <b@acme.example>;', ['|a@acme.example', 'B|b@acme.example']],
  ['undisclosed-recipients:;', []],
  [undefined, []],
])('reads %s', (header, expected) => {
  expect(parseAddresses(header).map(({ name, address }) => `${name}|${address}`)).toEqual(expected);
});
