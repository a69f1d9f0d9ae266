import { expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { Connectors } from './Connectors';

vi.mock('./outlook/OutlookController', () => {
  throw new Error('Failed to fetch dynamically imported module');
});

it("answers requests when the connector's code can't be downloaded", async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const connectors = new Connectors();
  const noResponse = { responseStatus: { errorCode: 0, message: 'timeout' } };

  const search = { page: 1 };
  const onSearched = vi.fn();
  vent.on('api:search:outlook:complete', onSearched, connectors);
  vent.pub('api:search:outlook', search);
  await expect.poll(() => onSearched.mock.calls).toEqual([[noResponse, search]]);

  const onRead = vi.fn();
  vent.pub('outlook:get:message', 'id', onRead);
  await expect.poll(() => onRead.mock.calls).toMatchObject([[{ ...noResponse, error: {} }]]);

  const onAlert = vi.fn();
  vent.on('alert:event', onAlert, connectors);
  vent.pub('outlook:connect');
  await expect.poll(() => onAlert.mock.calls).toHaveLength(1);
  connectors.destroy();
});
