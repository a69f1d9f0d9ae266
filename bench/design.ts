// Dragging a box in a design: one move must not cost much more with 500 pages than with one.
import { PDFDocument } from '@cantoo/pdf-lib';
import { boxesOn, pointIn, startDrag, waitForDesign } from '../tests/esignature/boxSteps.ts';
import { guest, professional } from '../tests/support/steps.ts';
import { type Bench, type Measurement, mainThreadTime, medians, signIn } from './support/bench.ts';

/**
 * Also the divisor in timePerMove, so a change here keeps the result a time for one move.
 */
const moves = 20;

async function timePerMove({ newPage, control }: Bench, pageCount: number): Promise<number> {
  const box = { type: 'Signature', xPosition: 100, yPosition: 600 };
  // Each page gets one box at the same place. Pages count from one, hence the index plus one.
  const placeholders = Array.from({ length: pageCount }, (_, index) => ({ ...box, page: index + 1 }));
  const pdf = await PDFDocument.create();
  for (const { page } of placeholders) pdf.addPage([612, 792]).drawText(`Page ${page}`, { x: 72, y: 700 });
  const base64 = await pdf.saveAsBase64();
  const files = [
    { name: 'Log.pdf', type: 'ESignature', base64, signers: [{ emailAddress: guest, order: 1, placeholders }] },
  ];
  const draft = await control('POST /messages', { from: professional, to: [guest], isDraft: true, files });
  const page = await newPage();
  await signIn(page, professional, `/acme/#m/d/c/${draft.messageGuid}/ed/${draft.attachmentGuids[0]}/`);
  await waitForDesign(page);

  const { x, y } = await pointIn(boxesOn(page, 1), 20, 10);
  // The drag begins outside the timing, so that only moves of a box already under way are
  // measured.
  await startDrag(page, { x, y }, { x, y: y + 20 });
  const { time } = await medians(async () => ({
    time: await mainThreadTime(page, async () => {
      // Each move goes 5 pixels right and 10 down, ending 100 and 200 from the start. The button
      // is not released between repetitions, so each one continues the same drag.
      for (let move = 1; move <= moves; move++) await page.mouse.move(x + move * 5, y + move * 10);
    }),
  }));
  await page.close();
  // Milliseconds for a single move: a median of 60 for the twenty gives 3.
  return time / moves;
}

export const measure: Measurement = async (bench) => {
  const baseline = await timePerMove(bench, 1);
  const value = await timePerMove(bench, 500);
  return [{ name: 'One move of a dragged box, 500 pages', unit: 'ms', value, baseline, ratioLimit: 2 }];
};
