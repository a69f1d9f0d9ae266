import { beforeEach, expect, it, vi } from 'vitest';
import { checkDocuements, checkLinks, readDocumentLink, readServiceLink } from './serviceLinks';

beforeEach(() => {
  vi.stubGlobal('SERVICE_DOMAINS', ['quorvel.example']);
  return () => vi.unstubAllGlobals();
});

const guid = '0123456789abcdef0123456789abcdef';
const message = `https://eu.quorvel.example/acme?mg=${guid}`;
const document = `https://quorvel.example/acme#d/a/v/${guid}/`;

it.each<[string, string, string | false]>([
  ['at the end of a sentence', `Open ${message}.`, message],
  ['in an attribute', `<a href="${message}&amp;e=p">`, `${message}&amp;e=p`],
  ['after an invitation', `${message}&ik=1 ${message}`, message],
  ['with the domain in its query', `https://evil.example/acme?mg=${guid}&x=quorvel.example`, false],
  ['with the domain as a user name', `https://quorvel.example@evil.example/acme?mg=${guid}`, false],
  ['on a host that merely ends alike', `https://notquorvel.example/acme?mg=${guid}`, false],
  ['that cannot be parsed', 'https://:::/?mg=1', false],
  ['to a document', document, false],
])('looks for a message link %s', (_, text, expected) => {
  expect(checkLinks(text)).toBe(expected);
});

it("accepts the page's own host when no domains are configured", () => {
  vi.stubGlobal('SERVICE_DOMAINS', undefined);
  vi.stubGlobal('location', { hostname: 'quorvel.example' });
  expect(checkDocuements(`${message} ${document}&ik=1 ${document}`)).toBe(document);
});

it.each([
  [`${message}&amp;e=petra%40acme.example`, guid, 'petra@acme.example'],
  [`${message}&e=petra+home@acme.example`, guid, 'petra+home@acme.example'],
  ['https://quorvel.example/acme/web?mg=01234567-89AB-CDEF-0123-456789ABCDEF', guid, undefined],
  ['https://quorvel.example/acme?mg=../../user', undefined, undefined],
])('reads %s', (link, expected, recipient) => {
  expect(readServiceLink(link)).toEqual({ portalCode: 'acme', guid: expected, recipient });
});

it.each([
  [document, guid],
  [`https://eu.quorvel.example/acme/?lang=de#d/_/v/01234567-89AB-CDEF-0123-456789ABCDEF`, guid],
  [`https://quorvel.example/acme#dashboard/a/v/${guid}`, undefined],
  [`https://quorvel.example/acme#d/a/c/${guid}`, undefined],
  ['https://quorvel.example/acme#d/a/v/../../user', undefined],
  [document.replace('quorvel', 'evil'), undefined],
])('finds in %s the document %s', (link, expected) => {
  expect(readDocumentLink(link)).toEqual(expected && { portalCode: 'acme', guid: expected });
});
