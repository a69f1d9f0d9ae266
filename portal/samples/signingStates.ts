/*
 * Builds signature documents in many states: a draft with a saved design, and a series of requests
 * that differ in one respect each, such as declined, recalled or expired. `request` supplies the
 * common case, and its last argument replaces whole properties of it without merging. A request
 * with its own `acts` therefore has to repeat `read` and `archive`, as the declined one does. The
 * requests are dated 70 to 81 days back, one per day.
 */
import { makeMixedPdf } from '../bytes/mixedPdf.ts';
import type { Arrival, Enclosure } from '../vault/arrival.ts';
import { guidFrom, type Placeholder } from '../vault/Vault.ts';
import { forSignature } from './agreements.ts';
import { adele, bruno, konrad, mabel, petra, wanda } from './cast.ts';
import { ago } from './time.ts';

/**
 * The guid comes from the page and the position, not from the type or the document:
 * `box('Signature', 1, 72, 120)` hashes `survey box 1 72 120`. Two boxes at the same place on the
 * same page number would share a guid, even in different documents, so the two designs here use
 * different positions throughout.
 */
const box = (type: Placeholder['type'], page: number, xPosition: number, yPosition: number): Placeholder => ({
  guid: guidFrom(`survey box ${page} ${xPosition} ${yPosition}`),
  ...{ type, page, xPosition, yPosition },
});

/** A draft with two signers in order, a viewer, and a saved design on pages of every shape. */
const designedDraft = (): Arrival => ({
  key: 'orchard-survey',
  from: petra,
  to: [bruno, mabel],
  cc: [konrad],
  date: ago(64, '15:00'),
  subject: 'Survey of the upper orchard',
  body: '<p>Dear both,</p><p>the surveyor scanned every sheet differently. Please sign all the same.</p><p>Petra</p>',
  isDraft: true,
  files: [
    {
      name: 'Orchard survey.pdf',
      data: makeMixedPdf(),
      type: 'ESignature',
      signers: [
        {
          emailAddress: bruno,
          order: 1,
          placeholders: [box('Signature', 1, 72, 120), box('Initials', 2, 760, 40), box('Signature', 5, 480, 60)],
        },
        { emailAddress: mabel, order: 2, placeholders: [box('Initials', 3, 700, 40), box('Signature', 4, 300, 60)] },
      ],
    },
  ],
});

/**
 * Petra is the only signer and has boxes on pages 1, 2 and 5 of the same mixed PDF, so signing
 * takes her past pages without a box.
 */
const withThreeBoxes = (): Enclosure => ({
  name: 'Floor plans.pdf',
  data: makeMixedPdf(),
  type: 'ESignature',
  signers: [
    {
      emailAddress: petra,
      order: 1,
      placeholders: [box('Signature', 1, 72, 160), box('Initials', 2, 700, 40), box('Signature', 5, 400, 60)],
    },
  ],
});

/** A request from Adele that Petra has read and archived. */
const request = (key: string, days: number, subject: string, more: Partial<Arrival> = {}): Arrival => ({
  key,
  from: adele,
  to: [petra],
  date: ago(days, '09:30'),
  subject,
  body: '<p>Your name, please, where the line is.</p><p>Adele</p>',
  files: [forSignature(`${subject}.pdf`, [subject])],
  acts: { [petra]: ['read', 'archive'] },
  ...more,
});

/** With `agreements`, these give Petra a document in every signing state. The first two follow each other. */
export const signingStates = (): Arrival[] => [
  designedDraft(),
  request('key-receipt', 70, 'Receipt for a key'),
  request('parking-rules', 71, 'Parking rules'),
  request('weekend-duty', 72, 'Weekend duty', { acts: { [petra]: ['read', 'decline', 'archive'] } }),
  request('kitchen-plan', 73, 'Kitchen plan', { to: [wanda], cc: [petra] }),
  request('window-cleaning', 74, 'Window cleaning', {
    to: [wanda],
    cc: [petra],
    files: [forSignature('Window cleaning.pdf', ['Twice a year, inside and out.'], { deadline: ago(60, '17:00') })],
  }),
  request('copier-lease', 75, 'Copier lease', { recall: 'We are keeping the old one.' }),
  request('locker-list', 76, 'Locker list', { expiryDate: ago(46, '09:30') }),
  request('coffee-fund', 77, 'Coffee fund', { options: { allowTracking: false, shareTracking: false } }),
  request('floor-plans', 78, 'Floor plans', { files: [withThreeBoxes()] }),
  request('safe-handover', 79, 'Handover of the safe', { options: { fyeoType: 'UniquePassword' }, password: '1357' }),
  request('pension-choice', 80, 'Choice of pension', { options: { fyeoType: 'AccountPassword' } }),
  request('bicycle-shed', 81, 'Bicycle shed', {
    to: [wanda, petra],
    files: [
      forSignature('Bicycle shed.pdf', ['Room for six bicycles, or five and a pram.'], {
        signers: [wanda, petra].map((emailAddress, index) => ({ emailAddress, order: index + 1, placeholders: [] })),
      }),
    ],
  }),
];
