import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { ServiceLabel } from '#service/messages/ServiceLabel';
import { failure } from '#service/transport/answer';
import { createLabel } from './createLabel';

const ears = {};
const [clients, friends] = ['Clients', 'Friends'].map((name) => ({ labelGuid: name.toLowerCase(), name }));
let alerts: number;

beforeEach(() => {
  alerts = 0;
  provide({ labelController: { labelHash: { clients } } as never });
  vent.on('alert:event', () => void alerts++, ears);
  vent.on('show:offline:alert', () => void alerts++, ears);
  vi.spyOn(ServiceLabel, 'getLabels').mockImplementation((done) => void done?.({ results: [clients!, friends!] }, {}));
});
afterEach(() => vent.destroy(ears));

it.each([
  ['whose response was lost', 'Friends ', failure(0, 'error'), friends, 0],
  ['that the browser requested twice', 'Friends', failure('800', 'Exists'), friends, 0],
  ['that the user had before', 'Clients', failure('800', 'Exists'), undefined, 1],
  ['that the service refuses', 'Foes', failure('800', 'No'), undefined, 1],
])('finds out what became of a label %s', async (_, name, refusal, created, alertCount) => {
  vi.spyOn(ServiceLabel, 'createLabel').mockImplementation((_request, done) => void done?.(refusal, {}));
  expect([await createLabel(name), alerts]).toEqual([created, alertCount]);
});
