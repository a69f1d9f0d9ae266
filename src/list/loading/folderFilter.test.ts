import { expect, it } from 'vitest';
import { folderFilter } from './folderFilter';

const label = '0123456789abcdef0123456789abcdef';

it.each([
  ['m', 'am', { types: 'Inbox', folderId: 'am' }],
  ['m', '_', { types: 'Inbox', folderId: 'am' }],
  ['m', label, { LabelGuids: [label] }],
  ['n', 'retrieved', { types: 'MessageReceived' }],
  ['f', 'a', { associations: ['Sent', 'Received'] }],
  ['f', 'r', { associations: ['Received'] }],
  ['f', 'od', {}],
  ['d', '_', { associations: ['Sent', 'Received'] }],
  ['p', 'google', { group: 'Google' }],
  ['a', 'mac', { group: 'Mac' }],
  ['o', 'sent items', { types: 'sent items' }],
  ['gc', '_', { types: 'gu' }],
  ['sp', 'b!site-1', { types: 'b!site-1' }],
  ['c', '_', {}],
  ['m', null, {}],
])('narrows %s/%s to %j', (module, folder, filter) => {
  expect(folderFilter({ module, folder })).toEqual(filter);
});

it('includes every event type in the unfiltered timeline', () => {
  const { types } = folderFilter({ module: 'n', folder: '_' });
  expect(types).toHaveLength(14);
  expect(types).toContain('AttachmentEsigned');
});
