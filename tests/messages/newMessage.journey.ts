import { expect, it } from 'vitest';
import { axeViolations, control, everySize, guest, professional, row, signedInPage } from '../support/journey.ts';

it.each(everySize)('shows a new message on a %s', async (_, size) => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Repairs to the roof' });
  const page = await signedInPage(professional, size);
  await row(page, 'Repairs to the roof').waitFor();
  expect(await axeViolations(page)).toEqual([]);
});
