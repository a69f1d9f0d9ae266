/*
 * Builds sample messages whose files ask for a signature, in different stages of being signed. The
 * stage follows from `acts`, which lists for an address what that person has done, in order:
 * someone without `sign` or `decline` there still has an open request, as Gustav has for the
 * mandate. Deadlines lie ahead or, for the berth, in the past. A reply names the key of the
 * message it answers, so the two strings must stay the same. The list is built anew on each call,
 * and its dates are worked out then.
 */
import { makeFile } from '../bytes/makeFile.ts';
import { type Arrival, answerTo, type Enclosure } from '../vault/arrival.ts';
import { guidFrom, type Signer } from '../vault/Vault.ts';
import { adele, bruno, gustav, konrad, mabel, noor, petra, tamsin, wanda, yannick } from './cast.ts';
import { ago, ahead, minutesAgo } from './time.ts';

/**
 * Adds five lines to the text, two of them blank before the place for date and signature, so the
 * two lines of the partnership file become seven. The order of the spreads matters: `type`
 * replaces whatever `makeFile` set, and `more` comes last, so it can replace any field, even
 * `type`. Without `more`, no deadline or signers are set here. A file that nobody has to sign,
 * such as the repayment plan, goes through `makeFile` directly and doesn't get the signature
 * lines.
 */
export const forSignature = (name: string, lines: string[], more: Partial<Enclosure> = {}): Enclosure => ({
  ...makeFile(name, [...lines, '', '', 'Place, date', '', 'Signature']),
  type: 'ESignature',
  ...more,
});

/**
 * Gives a signer a single signature box on page 1. The horizontal position is fixed, so signers of
 * the same file need different values of `yPosition` to keep their boxes apart: in the loan
 * agreement Bruno has 480 and Mabel 420. `order` is the turn in which they sign, 1 for Bruno and 2
 * for Mabel, which matches the text of that message and its `acts`, where only Bruno has signed.
 * The guid of the box depends on the address alone, so using one address as signer in a second
 * file would repeat it.
 */
const signer = (emailAddress: string, order: number, yPosition: number): Signer => ({
  ...{ emailAddress, order },
  placeholders: [{ guid: guidFrom(`box of ${emailAddress}`), type: 'Signature', xPosition: 72, yPosition, page: 1 }],
});

/** Sample e-signature requests: pending, signed and declined. */
export const agreements = (): Arrival[] => [
  {
    key: 'partner-agreement',
    from: wanda,
    to: [petra],
    date: minutesAgo(300),
    subject: 'Your partnership, ready to sign',
    body: `<p>Dear Petra,</p><p>it’s official as soon as your name is on page 1. Read it first. I know you would, but I have to
write that.</p><p>Wanda</p>`,
    files: [
      forSignature('Partnership.pdf', ['Petra Probe joins Acme Advisers as a partner.', 'She keeps her old chair.'], {
        deadline: ahead(9),
        signers: [signer(petra, 1, 480)],
      }),
    ],
  },
  {
    key: 'orchard-loan',
    from: petra,
    to: [bruno, mabel],
    cc: [konrad],
    date: ago(2, '13:30'),
    subject: 'Loan for the lower orchard',
    body: `<p>Dear both,</p><p>61,000 over ten years, as we said. Bruno signs first, then Mabel: the bank wants it in that
order, don’t ask me why.</p><p>Petra</p>`,
    files: [
      forSignature('Loan agreement.pdf', ['Birnbaum Cider borrows 61,000.', 'It pays back 6,100 a year.'], {
        deadline: ahead(12),
        signers: [signer(bruno, 1, 480), signer(mabel, 2, 420)],
      }),
      makeFile('Repayment plan.csv', ['Year,Payment,Left', '1,6100,54900', '2,6100,48800']),
    ],
    acts: { [bruno]: ['read', 'preview', 'sign'], [mabel]: ['read'], [konrad]: ['read'] },
  },
  {
    key: 'mandate',
    from: petra,
    to: [gustav],
    date: ago(6, '10:05'),
    subject: 'May I speak to the tax office for you',
    body: `<p>Dear Gustav,</p><p>with this one I can ring them about the boiler, the rent and the clocks, and you can stay
out of it. Please sign by the end of next week.</p><p>Petra</p>`,
    files: [
      forSignature('Authority to act.docx', ['Gustav Gastmann lets Petra Probe act for him before the tax office.'], {
        deadline: ahead(5),
      }),
    ],
    acts: { [gustav]: ['read'] },
  },
  {
    key: 'valuation-fee',
    from: petra,
    to: [gustav],
    date: ago(15, '09:45'),
    subject: 'Fee for the valuation',
    body: `<p>Dear Gustav,</p><p>the watchmaker’s offer for all nineteen clocks. If you agree, please sign.</p><p>Petra</p>`,
    files: [forSignature('Offer for a valuation.pdf', ['Nineteen clocks, 60 each.', 'Winding included.'])],
    acts: { [gustav]: ['read', 'preview', 'decline'] },
  },
  {
    key: 'engagement',
    from: petra,
    to: [noor, tamsin],
    date: ago(27, '11:00'),
    subject: 'Our agreement for the school year',
    body: `<p>Dear Ms Nightingale, dear Ms Teacup,</p><p>same work, same price, one page less. Thank you for another year.</p>
<p>Petra Probe</p>`,
    files: [forSignature('Engagement letter.pdf', ['Acme Advisers keep the books of The School on the Hill.'])],
    acts: { [noor]: ['read', 'preview', 'sign', 'download'], [tamsin]: ['read', 'sign'] },
  },
  {
    key: 'engagement-answer',
    ...answerTo('engagement'),
    from: tamsin,
    to: [petra],
    date: ago(26, '08:15'),
    subject: 'Re: Our agreement for the school year',
    body: `<p>Signed. Class 3 would like to know if they can sign too. They have practised.</p>`,
    acts: { [petra]: ['read'] },
  },
  {
    key: 'berth',
    from: yannick,
    to: [petra, wanda],
    date: ago(40, '18:18'),
    subject: 'A berth for the firm’s boat',
    body: `<p>You don’t have a boat yet. But when you do, it can lie here. Sign this and the place is yours until autumn.</p>
<p>Yannick</p>`,
    files: [
      forSignature('Berth 14.pdf', ['One berth, 7 metres, from spring to autumn.'], { deadline: ago(20, '17:00') }),
    ],
    acts: { [wanda]: ['read', 'sign'], [petra]: ['read'] },
  },
  {
    key: 'data-duty',
    from: adele,
    to: [petra, konrad],
    date: ago(61, '09:00'),
    subject: 'The yearly promise',
    body: `<p>You promise not to tell anybody what you read here. You promised last year too, and I believed you.</p>
<p>Adele</p>`,
    files: [forSignature('Duty of secrecy.pdf', ['I keep to myself what clients tell me.'])],
    acts: { [petra]: ['read', 'sign'], [konrad]: ['read', 'sign'] },
  },
];
