import { makeFile } from '../bytes/makeFile.ts';
import { type Arrival, answerTo } from '../vault/arrival.ts';
import { adele, bruno, fenja, gustav, konrad, mabel, noor, petra, tamsin, wanda, yannick } from './cast.ts';
import { ago, minutesAgo } from './time.ts';

/** Messages between the firm and its clients. */
export const clientMessages = (): Arrival[] => [
  {
    key: 'boiler',
    from: gustav,
    to: [petra],
    date: minutesAgo(14),
    subject: 'The boiler, and whether it counts',
    body: `<p>Dear Petra,</p>
<p>the boiler in the Mill Lane flat gave up on Sunday and the new one costs <b>4,180</b>. Is that a repair, which I can
put against this year’s rent, or an improvement, which I can’t?</p>
<p>The fitter also offered to write “maintenance” on the bill if that helps. I said I would ask you first.</p>
<p>Gustav</p>`,
    files: [
      makeFile('Fitter’s estimate.pdf', [
        'New condensing boiler, fitted',
        '',
        'Boiler 2,950',
        'Work 1,230',
        'Total 4,180',
      ]),
    ],
  },
  {
    key: 'cider-quarter',
    from: mabel,
    to: [petra],
    cc: [bruno],
    date: minutesAgo(75),
    subject: 'Figures for the quarter, with one surprise',
    body: `<p>Hello Petra,</p>
<p>here is the quarter. Short version:</p>
<table>
<tr><th align="left">Sort</th><th align="right">Bottles</th><th align="right">Takings</th></tr>
<tr><td>Dry</td><td align="right">6,240</td><td align="right">31,824</td></tr>
<tr><td>Medium</td><td align="right">4,105</td><td align="right">20,525</td></tr>
<tr><td>Perry</td><td align="right">1,890</td><td align="right">12,474</td></tr>
</table>
<p>The surprise is the perry. Bruno made it because we had too many pears, and it outsold last year’s by four to one.
Do we need to tell anybody before we make more of it?</p>
<p>Mabel</p>`,
    files: [
      makeFile('Quarter.csv', ['Sort,Bottles,Takings', 'Dry,6240,31824', 'Medium,4105,20525', 'Perry,1890,12474']),
      makeFile('Takings by month.png'),
    ],
  },
  {
    key: 'trip-money',
    from: noor,
    to: [petra],
    cc: [tamsin],
    date: ago(1, '16:48'),
    subject: 'Money for the island trip',
    body: `Dear Ms Probe,

42 families have paid for the island trip, 3 have asked to pay later, and one has sent us a crate of potatoes instead.

May the school keep the trip money in its ordinary account until June, or does it need one of its own? Our treasurer says the one, our caretaker says the other, and the caretaker is usually right.

Noor Nightingale
The School on the Hill`,
    bodyFormat: 'Text',
  },
  {
    key: 'slipway',
    from: yannick,
    to: [petra],
    date: ago(1, '07:31'),
    subject: 'Slipway: the council wrote back',
    body: `<p>Petra, they wrote back. <i>Eleven</i> pages. As far as I can tell we may rebuild the slipway if we</p>
<ol><li>keep the old stones where they are,</li><li>don’t work while the terns are nesting,</li>
<li>and show that the yard can pay for it.</li></ol>
<p>One and two are fine. For three they want accounts “certified by a competent person”. That’s you.</p>
<p>By the 20th, if you can.</p><p>Yannick</p>`,
    files: [
      makeFile('Letter from the council.pdf', [
        'Re: Rebuilding of the slipway at Harbour Yard',
        '',
        'Consent is given under the following conditions.',
      ]),
    ],
    acts: { [petra]: ['read', 'preview'] },
  },
  {
    key: 'slipway-answer',
    ...answerTo('slipway'),
    from: petra,
    to: [yannick],
    date: ago(1, '09:05'),
    subject: 'Re: Slipway: the council wrote back',
    body: `<p>Good news, Yannick. I’ll have the certificate ready on Thursday. Please send me the bank statement of last
month; the one I have ends just before the sale of the <i>Grebe</i>, and we want that in.</p><p>Petra</p>`,
    acts: { [yannick]: ['read'] },
  },
  {
    key: 'slipway-statement',
    ...answerTo('slipway-answer'),
    from: yannick,
    to: [petra],
    date: ago(1, '12:40'),
    subject: 'Re: Slipway: the council wrote back',
    body: `<p>Here it is. The 12 from the 3rd is a pasty, not a business expense. I checked.</p>`,
    files: [makeFile('Statement.pdf', ['Harbour Yard', '', 'Sale of the Grebe 18,400', 'Timber -2,310', 'Pasty -12'])],
  },
  {
    key: 'late-fee',
    from: tamsin,
    to: [petra],
    date: ago(2, '10:22'),
    subject: 'We got a reminder for something we paid',
    body: `<p>Hello Petra,</p><p>the tax office wants a late fee of 25 for the October return. I sent it on the 9th, I have
the receipt, and I’m ready to go there in person with the whole of class 3.</p><p>Can you try first?</p><p>Tamsin</p>`,
    files: [makeFile('Receipt.pdf', ['Return received', 'on the 9th, 14:02'])],
    acts: { [petra]: ['read', 'download', 'print'] },
  },
  {
    key: 'late-fee-answer',
    ...answerTo('late-fee'),
    from: petra,
    to: [tamsin],
    date: ago(2, '15:10'),
    subject: 'Re: We got a reminder for something we paid',
    body: `<p>I rang them. Their system had you down as two schools. The fee is gone, and so is the second school.</p>
<p>Class 3 can stay where it is.</p><p>Petra</p>`,
    acts: { [tamsin]: ['read', 'print'] },
  },
  {
    key: 'orchard-lease',
    from: petra,
    to: [bruno, mabel],
    date: ago(3, '11:15'),
    subject: 'The lower orchard: rent it or buy it',
    body: `<p>Dear both,</p><p>I did the sums for the lower orchard. Over ten years, with apples at last year’s price:</p>
<ul><li><b>Renting</b> costs you 38,000 and you can stop at any time.</li>
<li><b>Buying</b> costs 61,000, and at the end you own an orchard.</li></ul>
<p>Buying pays from year thirteen on. So the question is not for an accountant: do you still want to pick apples there
when Mabel’s daughter is at university?</p><p>Petra</p>`,
    files: [
      makeFile('Rent or buy.pdf', ['Year by year', '', 'Rent 3,800 a year', 'Loan 6,100 a year for ten years']),
      makeFile('Comparison.png'),
    ],
    acts: { [mabel]: ['read', 'preview', 'download'], [bruno]: ['read'] },
  },
  {
    key: 'orchard-answer',
    ...answerTo('orchard-lease', 'replyAll'),
    from: bruno,
    to: [petra],
    cc: [mabel],
    date: ago(3, '20:57'),
    subject: 'Re: The lower orchard: rent it or buy it',
    body: `<p>Buy. Those trees are older than me and they have never once let me down.</p><p>B.</p>`,
    acts: { [petra]: ['read'], [mabel]: ['read'] },
  },
  {
    key: 'orchard-forward',
    ...answerTo('orchard-lease', 'forward'),
    from: petra,
    to: [konrad],
    date: ago(3, '21:10'),
    subject: 'Fw: The lower orchard: rent it or buy it',
    body: `<p>Konrad, they buy. Could you open a file for the loan?</p>`,
    acts: { [konrad]: ['read'] },
  },
  {
    key: 'inheritance',
    from: gustav,
    to: [petra],
    date: ago(5, '18:20'),
    subject: 'Aunt Ottilie’s clocks',
    body: `<p>Dear Petra,</p><p>my aunt has left me nineteen clocks. All of them work, none of them agree. The notary wants to
know what they are worth “as a collection”.</p><p>Do you know somebody who values clocks? And is there tax on time?</p>
<p>Gustav</p>`,
    files: [
      makeFile('List of clocks.docx', [
        'Nineteen clocks, as found in the hall',
        '1 longcase clock, oak',
        '2 ship’s clock, brass',
        '3 cuckoo clock, cuckoo missing',
      ]),
    ],
    acts: { [petra]: ['read', 'download'] },
  },
  {
    key: 'inheritance-answer',
    ...answerTo('inheritance'),
    from: petra,
    to: [gustav],
    date: ago(4, '08:45'),
    subject: 'Re: Aunt Ottilie’s clocks',
    body: `<p>Dear Gustav,</p><p>I’m sorry about your aunt. I met her once, she told me the time without being asked.</p>
<p>Household goods are free up to 41,000, so the clocks will not cost you anything. For the value, ask the watchmaker in
Bell Street and say that it is for the notary: he then writes it on one page instead of six.</p><p>Petra</p>`,
    acts: { [gustav]: ['read', 'print'] },
  },
  {
    key: 'new-pupil-fees',
    from: noor,
    to: [petra],
    date: ago(7, '13:05'),
    subject: 'Fees for next year',
    body: `Dear Ms Probe,

the board would like to leave the fees as they are and still mend the roof. Is there a way to do both? You may be frank, I have told them what you will say.

Noor Nightingale`,
    bodyFormat: 'Text',
    acts: { [petra]: ['read'] },
  },
  {
    key: 'new-pupil-fees-answer',
    ...answerTo('new-pupil-fees'),
    from: petra,
    to: [noor],
    bcc: [wanda],
    date: ago(6, '09:30'),
    subject: 'Re: Fees for next year',
    body: `<p>Dear Ms Nightingale,</p><p>frankly: half the roof. The reserve covers the north side now, the south side can
wait until the loan for the gym ends in two years. The table shows both.</p><p>Kind regards<br/>Petra Probe</p>`,
    files: [makeFile('Roof in two steps.pdf', ['North side this summer 24,600', 'South side in two years 26,100'])],
    acts: { [noor]: ['read', 'preview'] },
  },
  {
    key: 'invoice-question',
    from: bruno,
    to: [konrad, petra],
    date: ago(9, '06:12'),
    subject: 'Your bill',
    body: `<p>You charged me for a phone call of two hours. We talked for ten minutes. The rest was me looking for my
glasses.</p><p>B.</p>`,
    acts: { [konrad]: ['read'], [petra]: ['read'] },
  },
  {
    key: 'invoice-answer',
    ...answerTo('invoice-question', 'replyAll'),
    from: konrad,
    to: [bruno],
    cc: [petra],
    date: ago(9, '08:32'),
    subject: 'Re: Your bill',
    body: `<p>Dear Mr Birnbaum,</p><p>quite right. The new bill says ten minutes. I hope you found them.</p><p>Konrad
Kieselstein</p>`,
    files: [makeFile('Invoice 1187.pdf', ['One conversation, ten minutes', '', '28.50'])],
    acts: { [bruno]: ['read', 'download'] },
  },
  {
    key: 'first-contact',
    from: petra,
    to: [fenja],
    cc: [adele],
    date: ago(11, '14:00'),
    subject: 'Welcome, and what I need from you',
    body: `<p>Dear Ms Flaschenpost,</p><p>Yannick tells me you are taking over the sail loft. Welcome! To get you started I need</p>
<ul><li>a copy of the rental contract,</li><li>your tax number, if you have one already,</li>
<li>and the three things you are most worried about.</li></ul><p>The third is the important one.</p><p>Petra Probe</p>`,
    acts: { [adele]: ['read'] },
  },
  {
    key: 'gustav-rent',
    from: petra,
    to: [gustav],
    date: ago(13, '10:10'),
    subject: 'Rent for Mill Lane',
    body: `<p>Dear Gustav,</p><p>your tenant may pay 2.1 percent more from April on, not 21. I’m glad you asked before you
sent that letter.</p><p>Petra</p>`,
    acts: { [gustav]: ['read'] },
  },
  {
    key: 'yard-insurance',
    from: yannick,
    to: [petra, wanda],
    date: ago(17, '21:44'),
    subject: 'Does our insurance cover seals',
    body: `<p>A seal has moved into the dinghy. It is a big seal and a small dinghy. Before I do anything: does our
insurance know the word?</p>`,
    files: [
      makeFile('Policy.pdf', [
        'Harbour Yard',
        '',
        'Covered: storm, fire, theft, collision with fixed or floating objects',
      ]),
    ],
    acts: { [petra]: ['read', 'preview'], [wanda]: ['read'] },
  },
  {
    key: 'yard-insurance-answer',
    ...answerTo('yard-insurance', 'replyAll'),
    from: wanda,
    to: [yannick],
    cc: [petra],
    date: ago(16, '09:00'),
    subject: 'Re: Does our insurance cover seals',
    body: `<p>It covers “floating objects”. I read them the definition, and they agree that a seal is one. Send them a photo
and leave it alone until they have been.</p><p>Wanda</p>`,
    acts: { [yannick]: ['read'], [petra]: ['read'] },
  },
  {
    key: 'vat-german',
    from: mabel,
    to: [petra],
    date: ago(24, '12:12'),
    subject: 'Brief aus Österreich',
    body: `<p>Liebe Petra,</p><p>der Gasthof in Österreich möchte 600 Flaschen und schreibt, die Umsatzsteuer schulde dann er und
nicht wir. Stimmt das, oder will er nur höflich sein?</p><p>Viele Grüße<br/>Mabel</p>`,
    acts: { [petra]: ['read'] },
  },
  {
    key: 'vat-german-answer',
    ...answerTo('vat-german'),
    from: petra,
    to: [mabel],
    date: ago(24, '14:03'),
    subject: 'Re: Brief aus Österreich',
    body: `<p>Liebe Mabel,</p><p>es stimmt, und höflich ist er auch. Schreibt seine Steuernummer auf die Rechnung und dazu
„Steuerschuldnerschaft des Leistungsempfängers“. Das Wort ist länger als die Rechnung, aber es muss sein.</p><p>Petra</p>`,
    acts: { [mabel]: ['read', 'print'] },
  },
];
