/*
 * Checks the grid, the totals and the facts of files and documents in compact text, so that an
 * expected value reads like a row of the table. `gridOf` and `documentGrid` start from a plain
 * record seen by its sender and take overrides for the details, the viewer and the state. `marks`
 * and `signing` then reduce the resulting cells to words, with a dash for an empty cell.
 */
import { describe, expect, it } from 'vitest';
import { App } from '#app/App';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { Grid } from '../grid/Grid';
import type { ShownFile } from '../Sheet';
import { ann, bob, event, fileRecord, past, permissions, sender, viewer } from '../testing/records';
import { fileFacts, fileTotals } from './fileFacts';
import { fileGrid } from './fileGrid';

// Set while the module loads, because the tables below build their grids as the tests are
// collected; a `beforeAll` hook would run too late for them.
App.portalPermissionsManager = permissions as never;

const cy = 'cy@x.org';
/**
 * The empty `tracking` means "known, but nothing happened". Undefined would mean unknown and would
 * rule out reminders. `state` is spread last, so it can replace any of the defaults.
 */
const gridOf = (details: Partial<AttachmentRecord> = {}, who = viewer(sender), state: Partial<ShownFile> = {}) =>
  fileGrid(
    { kind: 'file', guid: 'f1', isDocument: false, ownActs: new Set(), tracking: [], ...state },
    fileRecord(details),
    who,
  );
/** `ann` and `bob` sign, and `cy` only views. */
const documentGrid = (state: Partial<ShownFile> = {}, details: Partial<AttachmentRecord> = {}, who = viewer(sender)) =>
  gridOf({ recipients: [ann, bob, cy].map((email) => ({ email })), ...details }, who, {
    isDocument: true,
    signatures: [ann, bob].map((email) => ({ user: { email }, order: 1 })),
    ...state,
  });
/**
 * Reads the first row only, in the order of the file columns: reviewed, previewed, downloaded,
 * shared, printed, deleted. A cell with a second mark shows just its first.
 */
const marks = (grid: Grid) => grid.rows[0]!.cells.map((cell) => cell.marks[0] ?? '-').join(' ');
/** For each person, the reminded and the signed cell: its mark, else "remind" if it offers a reminder. */
const signing = ({ rows }: Grid) =>
  rows.map(({ cells }) =>
    [cells[0]!, cells[3]!].map(({ marks, tip }) => marks[0] ?? (tip?.type === 'reminder' ? 'remind' : '-')).join(' '),
  );

// The preview that `ann` made stays hidden, since a disabled cell wins over its record. Without
// advanced tracking, `bob` finds three cells closed in her row, while `ann` finds only the shared
// one closed in her own.
it.each<[string, Grid, string]>([
  ['a download', gridOf({}, viewer(sender), { tracking: [event('AttachmentDownloaded', ann)] }), '- - active - - -'],
  [
    'no preview',
    gridOf({ canPreview: false }, viewer(sender), { tracking: [event('AttachmentPreviewed', ann)] }),
    '- disabled - - disabled -',
  ],
  ['a PIN', gridOf({ attachmentOptions: { fyeoType: 'UniquePassword' } }), '- - - disabled - -'],
  [
    'a restricted viewer',
    gridOf({}, viewer(bob, { isAdvancedTrackingEnabled: false })),
    '- - - disabled disabled disabled',
  ],
  ['their own row', gridOf({}, viewer(ann, { isAdvancedTrackingEnabled: false })), '- - - disabled - -'],
  [
    'unshared tracking',
    gridOf({ attachmentOptions: { trackingShared: false } }, viewer(bob)),
    'noShareTracking '.repeat(6).trim(),
  ],
])('marks the cells of a file with %s', (_, grid, expected) => expect(marks(grid)).toBe(expected));

describe('a document', () => {
  const signed = event('AttachmentEsigned', ann);
  const declined = event('AttachmentEsignDeclined', ann);
  // The sender acts, but the reminder belongs to the row of `bob`, who is named as its owner.
  const reminded = event('ReminderSent', sender, { ownerUserEmail: bob });
  const closed = 'disabled disabled';
  const recalled = { assetGuid: 'f1', unshareReason: 'Recalled by Message' };

  // The expected rows are those of `ann`, `bob` and `cy`, each with its reminded and then its
  // signed cell. In the first case `bob` has a tick for the reminder he got, and his open signed
  // cell offers another. A single decline closes the cells of the other signer too, and it
  // outranks the viewer's own act in the last case.
  it.each<[string, Grid, string[]]>([
    [
      'that one has signed',
      documentGrid({ tracking: [signed, reminded] }),
      ['disabled active', 'active remind', closed],
    ],
    ['that one has declined', documentGrid({ tracking: [declined] }), ['disabled declined', closed, closed]],
    ['past its deadline', documentGrid({}, { eSignatureDeadline: past }), [closed, closed, closed]],
    ['seen by a signer', documentGrid({}, {}, viewer(ann)), ['- -', '- -', closed]],
    ['that was deleted', documentGrid({}, { status: 'Deleted' }), ['- -', '- -', closed]],
    ['that was recalled', documentGrid({}, { shares: [recalled] }), ['- -', '- -', closed]],
    ['that has expired', documentGrid({}, { expiryDate: past }), ['- -', '- -', closed]],
    [
      'of which only one message was recalled',
      documentGrid({}, { shares: [recalled, { assetGuid: 'f1' }] }),
      ['remind remind', 'remind remind', closed],
    ],
    ['whose signers are unknown', documentGrid({ signatures: undefined }), ['- -', '- -', '- -']],
    [
      'that the viewer declined',
      documentGrid({ tracking: [declined], ownActs: new Set(['esigned']) }, {}, viewer(ann)),
      ['disabled declined', closed, closed],
    ],
  ])('%s', (_, grid, expected) => expect(signing(grid)).toEqual(expected));

  // The entry without a user resolves to `bob`, so only his row has the role of a signer.
  it('takes a signer without a user for the viewer', () => {
    const { rows } = documentGrid({ signatures: [{ order: 1 }] }, {}, viewer(bob));
    expect(rows.map(({ role }) => role)).toEqual(['CC:', 'TO:', 'CC:']);
  });

  // `ann` has signed and `cy` is no signer, which leaves one pending address. Signing does not
  // change a role.
  it('reminds only signers who have not signed', () => {
    const grid = documentGrid({ tracking: [signed] });
    expect(grid.rows.map(({ role }) => role)).toEqual(['TO:', 'TO:', 'CC:']);
    expect(grid.reminders?.pending).toEqual([bob]);
  });
});

const trackingSummary = { totalRecipients: 3, totalPreviewed: 2, totalEsigned: 0, totalESignaturesRequired: 0 };

// A zero percentage has an empty label, hence the trailing space in "0 of 3 ". The second case has
// counters but no preview, and the third has no counters at all.
it.each<[Partial<AttachmentRecord>, boolean, string[]]>([
  [{ trackingSummary }, true, ['2 of 3 66%', '0 of 3 ', '0 of 0 100%', '0 of 3 ']],
  [{ trackingSummary, canPreview: false }, false, ['N/A 0%', '0 of 3 ', 'N/A 0%']],
  [{}, false, ['N/A 0%', 'N/A 0%', 'N/A 0%']],
])('totals %j', (details, isDocument, expected) => {
  expect(fileTotals(fileRecord(details), isDocument).map(({ count, label }) => `${count} ${label}`)).toEqual(expected);
});

// The share of the other asset comes first, to prove that the match goes by guid and not by
// position. The day of the upload is left open, since one instant can fall on different days in
// different time zones.
it.each<[Partial<AttachmentRecord>, string, RegExp]>([
  [{}, 'Format:', /^PDF$/],
  [{ fileName: 'README' }, 'Format:', /^Unknown$/],
  [{}, 'Size:', /^1\.50 KB$/],
  [{ shares: [{ assetGuid: 'other' }, { assetGuid: 'f1', unshareDate: past }] }, 'Expiry:', /2020/],
  [{ uploadDate: 'new Date(1577966400000)' }, 'Uploaded on:', /Jan 0\d 2020/],
])('of %j, the row %s reads %s', (details, label, expected) => {
  expect(fileFacts(fileRecord(details), false, false).find((fact) => fact.label === label)?.value).toMatch(expected);
});
