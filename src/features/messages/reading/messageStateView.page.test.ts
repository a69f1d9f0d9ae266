/*
 * Renders the view for expired and shredded messages into a detached element and checks the text
 * that a reader would see. The texts are compared literally, so they depend on the locale that is
 * loaded.
 */
import { render } from 'lit-html';
import { expect, it } from 'vitest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { messageStateView } from './messageStateView';

const file = (fileName: string, type = 'Normal') => ({ fileName, type }) as AttachmentRecord;

function shown(...args: Parameters<typeof messageStateView>): string[] {
  const root = document.createElement('div');
  render(messageStateView(...args), root);
  // The matches come in document order, so the result also proves which heading a file stands
  // under.
  return [...root.querySelectorAll('h3, h4, dt, dd')].map(({ textContent }) => textContent);
}

it('shows the state of a message and lists its former attachments', () => {
  // The document stands between two files to show that grouping keeps the given order and doesn't
  // sort: "b.pdf" stays before "a.pdf".
  const attachments = [file('b.pdf'), file('Contract.docx', 'ESignature'), file('a.pdf')];
  expect(shown('shredded', { attachments })).toEqual([
    'This secure message has been shredded.',
    'This message contained these shared documents.',
    ...['Secure files', 'b.pdf', 'a.pdf'],
    ...['Documents for Approval', 'Contract.docx'],
  ]);
  // Only the title is left, as the attachment heading is omitted along with the empty list.
  expect(shown('shredded', { attachments: [] })).toHaveLength(1);
});

it('shows when a message expired', () => {
  const root = document.createElement('div');
  render(messageStateView('expired', { expiryDate: '2018-03-05T15:07:00' }), root);
  expect(root.textContent).toContain('expired for all recipients on Mar 05 2018, 3:07PM.');
});
