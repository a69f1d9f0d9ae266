import { expect, it } from 'vitest';
import { Vent } from './Vent';

function recorder() {
  const vent = new Vent<{ go: [text: string] }>();
  const calls: string[] = [];
  const record = (name: string) => (text: string) => void calls.push(`${name}:${text}`);
  return { vent, calls, record };
}

it('calls each callback and receiver once, in the order of subscription', () => {
  const { vent, calls } = recorder();
  function record(this: { name: string }, text: string) {
    calls.push(`${this.name}:${text}`);
  }
  const [a, b] = [{ name: 'a' }, { name: 'b' }];
  const first = vent.subscribe('go', record, a);
  vent.subscribe('go', record, b);
  expect(vent.subscribe('go', record, a)).toBe(first);
  vent.publish('go', '1');
  vent.unsubscribe('go', record, a);
  vent.publish('go', '2');
  expect(calls).toEqual(['a:1', 'b:1', 'b:2']);
});

it('calls a once-subscription once, even if it was a permanent one before', () => {
  const { vent, calls, record } = recorder();
  const one = record('one');
  vent.subscribe('go', one);
  vent.subscribeOnce('go', one);
  vent.publish('go', '1');
  vent.publish('go', '2');
  expect(calls).toEqual(['one:1']);
});

it('handles subscribing and unsubscribing during a publish', () => {
  const { vent, calls, record } = recorder();
  const [late, last] = [record('late'), record('last')];
  const first = () => {
    vent.unsubscribe('go', first);
    vent.unsubscribe('go', gone);
    vent.subscribe('go', late);
  };
  const gone = record('gone');
  vent.subscribe('go', first);
  vent.subscribe('go', gone);
  vent.subscribe('go', last);
  vent.publish('go', '1');
  expect(calls).toEqual(['last:1']);
  vent.publish('go', '2');
  expect(calls).toEqual(['last:1', 'last:2', 'late:2']);
});

it("propagates a handler's error to the publisher and keeps the other subscriptions", () => {
  const { vent, calls, record } = recorder();
  const fail = () => {
    throw new Error('no');
  };
  vent.subscribeOnce('go', fail);
  vent.subscribe('go', record('next'));
  expect(() => vent.publish('go', '1')).toThrow('no');
  expect(calls).toEqual([]);
  expect(vent.isSubscribed('go', fail)).toBe(true);
});
