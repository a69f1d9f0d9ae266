import { expect, it } from 'vitest';
import { Vent } from './Vent';

function recorder() {
  const vent = new Vent<{ go: [text: string] }>();
  const heard: string[] = [];
  const hear = (name: string) => (text: string) => void heard.push(`${name}:${text}`);
  return { vent, heard, hear };
}

it('calls each callback and receiver once, in the order of subscription', () => {
  const { vent, heard } = recorder();
  function hear(this: { name: string }, text: string) {
    heard.push(`${this.name}:${text}`);
  }
  const [a, b] = [{ name: 'a' }, { name: 'b' }];
  const first = vent.subscribe('go', hear, a);
  vent.subscribe('go', hear, b);
  expect(vent.subscribe('go', hear, a)).toBe(first);
  vent.publish('go', '1');
  vent.unsubscribe('go', hear, a);
  vent.publish('go', '2');
  expect(heard).toEqual(['a:1', 'b:1', 'b:2']);
});

it('calls a once-subscription once, also when it was subscribed for good before', () => {
  const { vent, heard, hear } = recorder();
  const one = hear('one');
  vent.subscribe('go', one);
  vent.subscribeOnce('go', one);
  vent.publish('go', '1');
  vent.publish('go', '2');
  expect(heard).toEqual(['one:1']);
});

it('keeps its ground while handlers come and go during a publication', () => {
  const { vent, heard, hear } = recorder();
  const [late, last] = [hear('late'), hear('last')];
  const first = () => {
    vent.unsubscribe('go', first);
    vent.unsubscribe('go', gone);
    vent.subscribe('go', late);
  };
  const gone = hear('gone');
  vent.subscribe('go', first);
  vent.subscribe('go', gone);
  vent.subscribe('go', last);
  vent.publish('go', '1');
  expect(heard).toEqual(['last:1']);
  vent.publish('go', '2');
  expect(heard).toEqual(['last:1', 'last:2', 'late:2']);
});

it('lets a failure reach the publisher and leaves the rest subscribed', () => {
  const { vent, heard, hear } = recorder();
  const fail = () => {
    throw new Error('no');
  };
  vent.subscribeOnce('go', fail);
  vent.subscribe('go', hear('next'));
  expect(() => vent.publish('go', '1')).toThrow('no');
  expect(heard).toEqual([]);
  expect(vent.isSubscribed('go', fail)).toBe(true);
});
