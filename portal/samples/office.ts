import { makeFile } from '../bytes/makeFile.ts';
import { type Arrival, answerTo } from '../vault/arrival.ts';
import { adele, gustav, konrad, ole, petra, salome, wanda } from './cast.ts';
import { ago, minutesAgo } from './time.ts';

/** Messages between the firm's employees. */
export const officeMessages = (): Arrival[] => [
  {
    key: 'coffee',
    from: adele,
    to: [petra, wanda, konrad, salome],
    date: minutesAgo(160),
    subject: 'The coffee machine is fine',
    body: `<p>It only wants to be descaled. It has been saying so in Italian since Monday.</p><p>Adele</p>`,
    acts: { [wanda]: ['read'], [konrad]: ['read', 'trash'] },
  },
  {
    key: 'still-uploading',
    from: konrad,
    to: [petra],
    date: minutesAgo(170),
    subject: 'Scans from the cellar',
    body: `<p>Here are the scans of the old ledgers. The line down here is slow, so they may still be on their way.</p>
<p>Konrad</p>`,
    files: [{ ...makeFile('Ledger scans.pdf'), uploaded: 0.4 }],
    acts: { [petra]: ['read'] },
  },
  {
    key: 'locked-out',
    from: konrad,
    to: [adele],
    date: minutesAgo(27),
    subject: 'I have locked myself out',
    body: `<p>Three wrong passwords, and the third was the right one, only with the cat on the keyboard. Could you let me in
again? I’m writing from Salome’s computer.</p><p>Konrad</p>`,
  },
  {
    key: 'new-guest',
    from: petra,
    to: [adele],
    date: ago(1, '10:40'),
    subject: 'A guest account for the sail loft',
    body: `<p>Adele, could you invite Fenja Flaschenpost once more? The first invitation seems to have gone to sea.</p>
<p>Petra</p>`,
  },
  {
    key: 'new-rules',
    from: wanda,
    to: [petra, konrad, salome],
    cc: [adele],
    date: ago(2, '08:00'),
    subject: 'Three rules for client files',
    body: `<h3>From Monday on</h3><ol><li>Names before dates: <i>Birnbaum 2024</i>, never <i>2024 new FINAL</i>.</li>
<li>Nothing with a tax number leaves by ordinary mail.</li><li>If you don’t know where it belongs, ask me. I don’t know
either, but then there are two of us.</li></ol><p>Wanda</p>`,
    acts: { [petra]: ['read'], [konrad]: ['read'], [adele]: ['read', 'print'] },
  },
  {
    key: 'holiday-cover',
    from: konrad,
    to: [petra],
    date: ago(4, '17:25'),
    subject: 'Who minds the Birnbaums in July',
    body: `<p>I’m away from the 8th to the 19th. Would you take the cider press? They are no trouble, only Bruno rings at
six in the morning because that’s when he’s in a good mood.</p><p>Konrad</p>`,
    acts: { [petra]: ['read'] },
  },
  {
    key: 'holiday-cover-answer',
    ...answerTo('holiday-cover'),
    from: petra,
    to: [konrad],
    date: ago(4, '17:40'),
    subject: 'Re: Who minds the Birnbaums in July',
    body: `<p>Gladly. I’ll ring him at half past five.</p>`,
    acts: { [konrad]: ['read'] },
  },
  {
    key: 'figures-board',
    from: petra,
    to: [wanda, adele],
    date: ago(8, '16:16'),
    subject: 'Our own figures',
    body: `<p>Strange to do our own books for once. We had a good spring: 14 new clients, 2 lost, one of them to
retirement and one to Portugal.</p><p>The chart has the months. The dip in February is Salome’s wedding.</p><p>Petra</p>`,
    files: [makeFile('Spring.png'), makeFile('Spring.csv', ['Month,New clients', 'March,6', 'April,3', 'May,5'])],
    acts: { [wanda]: ['read', 'preview', 'download'], [adele]: ['read', 'preview'] },
  },
  {
    key: 'printer',
    from: salome,
    to: [adele],
    cc: [petra],
    date: ago(12, '11:11'),
    subject: 'Printer on the second floor',
    body: 'It prints everything twice.\nIt prints everything twice.',
    bodyFormat: 'Text',
    acts: { [adele]: ['read'], [petra]: ['read'] },
  },
  {
    key: 'printer-answer',
    ...answerTo('printer', 'replyAll'),
    from: adele,
    to: [salome],
    cc: [petra],
    date: ago(12, '11:19'),
    subject: 'Re: Printer on the second floor',
    body: `<p>Fixed. Fixed.</p>`,
    acts: { [salome]: ['read'] },
  },
  {
    key: 'access',
    from: adele,
    to: [petra],
    date: ago(20, '09:00'),
    subject: 'Who may see what',
    body: `<p>Dear Petra,</p><p>once a year I ask everybody which client files they still need. Yours are below. Cross out what
you don’t use and send it back, and I’ll leave you alone until next spring.</p>`,
    files: [
      makeFile('Access list.docx', [
        'Birnbaum',
        'Gastmann',
        'Harbour Yard',
        'The School on the Hill',
        'Ole’s old clients',
      ]),
    ],
    acts: { [petra]: ['read', 'download'] },
  },
  {
    key: 'portal-guests',
    from: adele,
    to: [gustav],
    date: ago(21, '10:30'),
    subject: 'How to read this on your phone',
    body: `<p>Dear Mr Gastmann,</p><p>you asked whether our letters open on a phone. They do: choose the same address as on
your computer and sign in with the same password. If the letters are too small, turn the phone, not the chair.</p>
<p>Adele Amtmann</p>`,
    acts: { [gustav]: ['read'] },
  },
  {
    key: 'summer-party',
    from: wanda,
    to: [petra, konrad, salome, adele, gustav],
    date: ago(33, '15:00'),
    subject: 'Summer party, and who brings the salad',
    body: `<p>On the last Friday in June, in the garden behind the office. Clients are welcome, children too, spreadsheets
are not.</p><p>Last year we had <b>seven</b> potato salads. Please write here what you bring.</p><p>Wanda</p>`,
    acts: { [petra]: ['read'], [konrad]: ['read'], [gustav]: ['read'], [adele]: ['read'] },
  },
  {
    key: 'summer-party-answer',
    ...answerTo('summer-party', 'replyAll'),
    from: gustav,
    to: [wanda],
    cc: [petra, konrad, salome, adele],
    date: ago(32, '19:12'),
    subject: 'Re: Summer party, and who brings the salad',
    body: `<p>Potato salad?</p>`,
    acts: { [wanda]: ['read'], [petra]: ['read'] },
  },
  {
    key: 'farewell',
    from: ole,
    to: [petra, wanda, konrad, adele],
    date: ago(95, '16:59'),
    subject: 'Last one out',
    body: `<p>That was it, then. Eleven years, four office chairs, one fire drill that was real.</p><p>My clients know where
to find you, and you know where to find me: on the water.</p><p>Ole</p>`,
    acts: { [petra]: ['read', 'print'], [wanda]: ['read'], [konrad]: ['read'], [adele]: ['read'] },
  },
];
