import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { MessagingAPI } from './MessagingAPI';
import { type OperationEvents, operation, service } from './operation';
import '../portal/ServiceService';
import { json, stubFetch } from '../testing/stubFetch';
import { storedAnswer } from './storedAnswer';

const heard: unknown[] = [];
const operations = {
  getThing: operation<{ name: string }>()(
    'test:get:thing',
    (guid: string, skipEvent?: boolean) => ({ path: `/things/${guid}`, echo: { guid, skipEvent } }),
    { keep: ({ name }, { guid }) => heard.push(['kept', name, guid]) },
  ),
  getStored: operation<{ serviceName?: string }>()('test:get:stored', () => ({ path: '/stored' }), {
    completes: 'test:stored:told',
    stored: () => storedAnswer('servicesettings', { lifetime: 1000 }),
  }),
};
declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof operations> {}
}
const things = service(operations);

beforeEach(() => {
  MessagingAPI.vpsUrl = 'https://portal.example';
  App.setPref({ servicesettings: false });
  things.bind();
  vent.on('test:get:thing:complete', (answer) => heard.push(['told', answer]), heard);
  vent.on(
    'test:stored:told',
    (answer, { isCached }) => heard.push(['told', answer.responseStatus ?? answer.serviceName, isCached]),
    heard,
  );
});
afterEach(() => {
  things.unbind();
  vent.destroy(heard);
  vi.unstubAllGlobals();
  heard.length = 0;
});

it('keeps, calls back and tells the end, in this order', async () => {
  stubFetch(() => json({ name: 'A' }));
  vent.pub('test:get:thing', '7', undefined, (answer, { guid }) => heard.push(['called', answer, guid]));
  await vi.waitFor(() => expect(heard).toHaveLength(3));
  expect(heard).toEqual([
    ['kept', 'A', '7'],
    ['called', { name: 'A' }, '7'],
    ['told', { name: 'A' }],
  ]);
});

it('delivers a refusal without keeping it, and needs no callback', async () => {
  const refusal = { responseStatus: { errorCode: '907', message: 'No' } };
  stubFetch(() => json(refusal, 400));
  vent.pub('test:get:thing', '7');
  await vi.waitFor(() => expect(heard).toEqual([['told', refusal]]));
});

it('tells nothing on the bus when the caller says so', async () => {
  stubFetch(() => json({ name: 'A' }));
  await new Promise((answered) => things.getThing('7', true, answered));
  expect(heard).toEqual([['kept', 'A', '7']]);
});

it('answers an event once however often it is bound, and not once unbound', () => {
  const asked = stubFetch(() => new Promise(() => {}));
  things.bind();
  vent.pub('test:get:thing', '7');
  things.unbind();
  vent.pub('test:get:thing', '7');
  expect(asked).toHaveLength(1);
});

it('calls back with a stored answer at once, and with nothing else', async () => {
  storedAnswer('servicesettings', { lifetime: 1000 }).write({ serviceName: 'old' });
  stubFetch(() => json({ serviceName: 'new' }));
  const callback = vi.fn();
  things.getStored(callback);
  expect(callback).toHaveBeenCalledWith(expect.objectContaining({ serviceName: 'old' }), { isCached: true });
  await vi.waitFor(() => expect(heard).toEqual([['told', 'new', undefined]]));
  expect(callback).toHaveBeenCalledTimes(1);
  expect(storedAnswer('servicesettings', { lifetime: 1000 }).read()).toMatchObject({ serviceName: 'new' });
});

it('leaves the stored answer alone when the service refuses', async () => {
  storedAnswer('servicesettings').write({ serviceName: 'old' });
  stubFetch(() => json({ responseStatus: { errorCode: '1', message: 'No' } }));
  await new Promise((answered) => things.getStored(answered));
  expect(storedAnswer('servicesettings').read()).toEqual({ serviceName: 'old' });
});
