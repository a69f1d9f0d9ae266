import { connectGoogle, publishAndAwait, search } from '../tests/connectors/busSteps.ts';
import { type Measurement, signIn } from './support/bench.ts';

export const measure: Measurement = async ({ newPage, control }) => {
  await control('POST /deployment', { OFFERED_FEATURES: ['google'] });
  const page = await newPage();
  await signIn(page);
  await connectGoogle(page);
  // These two wait for the labels and the calendar list, which are read once for each connection.
  await search(page, 'google', { filter: { types: 'SENT' }, page: 2 });
  await search(page, 'google:calendar');

  async function requestsOf(action: () => Promise<unknown>): Promise<number> {
    const count = async () =>
      (await control<Array<{ path: string }>>('GET /requests')).filter(({ path }) => path.startsWith('/outside/'))
        .length;
    const before = await count();
    await action();
    return (await count()) - before;
  }

  const inbox = { filter: { types: 'INBOX' } };
  // The first page ends with the label's unread count.
  const first = await requestsOf(() => publishAndAwait(page, 'google:list:folder:update', 'api:search:google', inbox));
  const further = await requestsOf(() => search(page, 'google', { ...inbox, page: 2 }));
  return [
    { name: 'First page of a Gmail label', unit: 'requests', value: first, limit: 3 },
    { name: 'A further page of a Gmail label', unit: 'requests', value: further, limit: 2 },
  ];
};
