import { afterEach, expect, it } from 'vitest';
import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { type Failure, failure } from '#service/transport/answer';
import { tellSaveFailure } from './saveFailure';

const context = {};
const order: Order = { kind: 'message', guid: 'a', name: 'Clocks' };

afterEach(() => vent.destroy(context));

const gatewayPage = failure(502, 'Bad Gateway');

it.each<[string, Failure, boolean, Order | undefined, string[]]>([
  ['an auto-save that a gateway answers', gatewayPage, false, undefined, ['offline']],
  ['a save that a gateway answers', gatewayPage, true, undefined, ['We are unable to connect']],
  ['a send whose save a gateway answers', gatewayPage, true, order, ['was not sent: Clocks']],
  ['an auto-save that the service refuses', failure('12', 'Too long'), false, undefined, ['Too long']],
  ['an auto-save in an expired session', failure('811', 'Expired'), false, undefined, []],
])('tells of %s', (_, refusal, isAwaited, ordered, expected) => {
  const told: string[] = [];
  vent.on('alert:event', ({ text }) => told.push(text!), context);
  vent.on('show:offline:alert', () => told.push('offline'), context);
  tellSaveFailure(refusal, isAwaited, ordered);
  expect(told).toEqual(expected.map((text) => expect.stringContaining(text)));
});
