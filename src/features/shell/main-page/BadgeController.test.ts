import { expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { BadgeController } from './BadgeController';

it('relays unread counts until it is destroyed', () => {
  const onCount = vi.fn();
  vent.on('update:badge:count', onCount, onCount);
  const badges = new BadgeController();
  vent.pub('api:get:total:unread:count', { id: 'inbox', value: 3 });
  badges.destroy();
  vent.pub('api:get:total:unread:count', { id: 'inbox', value: 4 });
  expect(onCount.mock.calls).toEqual([[{ id: 'inbox', value: 3 }]]);
  vent.destroy(onCount);
});
