/*
 * Plays one working day between two signed-in pages, a sender's and a recipient's, under four sets
 * of conditions. The steps run strictly one after the other, since later ones build on what
 * earlier ones left in the pages and the service. Both pages stay open throughout, and their
 * interruptions are checked after each step. At the end the sender's page is handed over to a
 * third person, and the search for traces must come back empty.
 */
import { expect, it } from 'vitest';
import { control, guest, professional, signedInPage, sizes } from '../support/journey.ts';
import { translate } from '../support/translator.ts';
import { Recipient } from './Recipient.ts';
import { Sender } from './Sender.ts';
import { Traces } from './Traces.ts';
import { watchInterruptions } from './watchInterruptions.ts';

/** Shares no message with Petra, so he has no reason to see anything of hers. */
const theo = { emailAddress: 'theo@acme.example', firstName: 'Theo', lastName: 'Tintenfass' };

// The first three rows leave out the last value, so isTranslated falls back to false for them.
it.each([
  ['at two desks', sizes.desktop, false],
  ['with the recipient on a phone', sizes.phone, false],
  ['with the sessions ended before every step', sizes.desktop, true],
  ['on translated pages', sizes.desktop, false, true],
])('goes through a working day %s', { timeout: 400_000 }, async (_, size, endsSessions, isTranslated = false) => {
  await control('POST /people', theo);
  const [herPage, hisPage] = await Promise.all([signedInPage(professional), signedInPage(guest, size)]);
  if (isTranslated) await Promise.all([herPage, hisPage].map(translate));
  const [herInterruptions, hisInterruptions] = await Promise.all([herPage, hisPage].map(watchInterruptions));
  const traces = new Traces(herPage);
  const petra = new Sender(herPage);
  const gustav = new Recipient(hisPage);

  // Both lists keep growing and are never emptied, so an alert or reload fails the first step that
  // ends after it was recorded. The sessions end before the action, which must then get through
  // without an alert.
  async function step(action: () => Promise<unknown>): Promise<void> {
    if (endsSessions) await control('DELETE /sessions');
    await action();
    expect({ petra: herInterruptions, gustav: hisInterruptions }).toEqual({ petra: [], gustav: [] });
  }

  await step(() => petra.setsSignature());
  await step(() => petra.writesFormattedText());
  await step(() => petra.addsPdfToSign());
  await step(() => petra.placesTwoBoxes());
  await step(() => petra.turnsOnFyeo());
  await step(() => petra.setsExpiryAfterDeadline());
  await step(() => petra.addsLargeFile());
  await step(() => petra.sendsDuringUpload());

  await step(() => gustav.seesNewRow());
  await step(() => petra.opensSentMessage());
  await step(() => gustav.unlocksMessage());
  await step(() => petra.seesInSheet('Retrieved'));
  await step(() => petra.finishesUpload());
  await step(() => gustav.downloadsLargeFile());

  await step(() => petra.opensDocumentsBesideHomePage());
  await step(() => gustav.signsInBoxes());
  await step(() => petra.seesSignatureInListAndOnHomePage());
  await step(() => petra.opensSentMessage());
  await step(() => gustav.replies());
  await step(() => petra.seesInSheet('Replied'));

  await step(() => petra.printsMessageWithSheet());
  await step(() => petra.downloadsSignedPdf());
  await step(() => petra.auditsSignedPdf());
  await step(() => gustav.opensMessageAgain());
  await step(() => petra.opensSentMessage());
  await step(() => petra.recallsThread());
  await step(() => gustav.seesTextClosed());

  // The hand-over runs outside step, so it has to end the sessions itself.
  if (endsSessions) await control('DELETE /sessions');
  await traces.handOverTo(theo.emailAddress);
  expect(await traces.found()).toEqual([]);
});
