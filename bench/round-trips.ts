// Round trips, one after another, on the way to the first screen. A missed goal prints the requests of each.
import { type Measurement, password, professional, type Row, row } from './support/bench.ts';
import { startCountingProxy } from './support/roundTrips.ts';

function rowOf(name: string, trips: string[][], limit: number): Row {
  if (trips.length > limit) console.log(name, trips);
  return { name: `Round trips, ${name}`, value: trips.length, limit };
}

export const measure: Measurement = async ({ newPage, origin, control }) => {
  // The first request makes the service generate its samples, which would look like a quiet page.
  await control('GET /requests');
  const { roundTrips, stop, origin: baseURL } = await startCountingProxy(origin);
  try {
    const page = await newPage({ baseURL });
    const address = page.getByRole('textbox', { name: 'Email address' });
    const firstVisit = await roundTrips(() => page.goto('/acme/', { waitUntil: 'commit' }), address);

    await address.fill(professional);
    await page.keyboard.press('Enter');
    await page.getByLabel('Password').fill(password);
    const signIn = await roundTrips(() => page.keyboard.press('Enter'), row(page).first());

    const reload = await roundTrips(() => page.reload({ waitUntil: 'commit' }), row(page).first());
    return [
      rowOf('first visit to the form', firstVisit, 4),
      rowOf('password to the first rows', signIn, 4),
      rowOf('reload to the first rows', reload, 2),
    ];
  } finally {
    stop();
  }
};
