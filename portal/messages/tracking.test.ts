/*
 * Runs end-to-end checks of who may see a message's tracking events, with messages and events set
 * up through the control routes and read back as different signed-in users.
 */
import { expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { call, signIn } = useService();
const [petra, gustav, adele] = ['professional@acme.example', 'guest@acme.example', 'admin@acme.example'];

const get = async (address: string, path: string) =>
  call('GET', `/svc/acme/api/v1${path}`, undefined, { token: await signIn(address) });

async function printers(address: string, guid: string): Promise<string[]> {
  // The braces and brackets of the filter have to be encoded to travel in a query.
  const filter = encodeURIComponent(`{messageGuids:[${guid}],types:[MessagePrinted]}`);
  const { results } = await get(address, `/tracking/message/search?filter=${filter}`);
  // Sorting makes the expected lists independent of event order, and repeated addresses stay, so
  // the count of events is checked too.
  return results.map(({ actorUserEmail }: { actorUserEmail: string }) => actorUserEmail).sort();
}

it("shows a blind-copied recipient's events only to the sender and that person", async () => {
  const { messageGuid } = await call('POST', '/control/messages', { from: petra, to: gustav, bcc: adele });
  await call('POST', '/control/tracking', [
    { type: 'MessagePrinted', actor: adele, messageGuid },
    { type: 'MessagePrinted', actor: gustav, messageGuid, times: 2 },
  ]);
  expect(await printers(petra, messageGuid)).toEqual([adele, gustav, gustav]);
  expect(await printers(adele, messageGuid)).toEqual([adele, gustav, gustav]);
  // The blind-copied person's event is missing here, while both events from `times: 2` remain.
  expect(await printers(gustav, messageGuid)).toEqual([gustav, gustav]);
});

it('refuses an event of an unknown item', async () => {
  const answer = await call('POST', '/control/tracking', { type: 'MessagePrinted', actor: adele, messageGuid: '1' });
  expect(answer.responseStatus.errorCode).toBe('928');
});
