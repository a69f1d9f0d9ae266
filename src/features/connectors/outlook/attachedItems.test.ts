import { expect, it } from 'vitest';
import { asFile } from './attachedItems';
import type { Graph } from './Graph';

it.each([
  ['BEGIN:VCALENDAR\r\n', 'Audit', 'Audit.ics', 'text/calendar'],
  ['BEGIN:VCARD\r\n', 'Audit', 'Audit.vcf', 'text/vcard'],
  ['Subject: Audit\r\n', 'Audit', 'Audit.eml', 'message/rfc822'],
  ['Subject:\r\n', '', '-- No Subject --.eml', 'message/rfc822'],
])('makes a file of the attached item %j, whose subject is "%s"', async (text, subject, name, contentType) => {
  const graph = { get: async () => ({ data: new Blob([text]) }) } as unknown as Graph;
  const item = { '@odata.type': '#microsoft.graph.itemAttachment', id: 'a', name: subject };
  expect(await asFile(graph, 'm', item)).toMatchObject({ name, contentType, contentBytes: btoa(text) });
});
