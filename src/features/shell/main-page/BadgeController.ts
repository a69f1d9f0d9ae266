import { vent } from '#base/bus';

interface BadgeCount {
  id: string;
  value: number;
}

declare module '#base/bus' {
  interface AppEvents {
    /** Relayed as the next event. Nothing in the application publishes this one or subscribes to that one. */
    'api:get:total:unread:count': [count: BadgeCount];
    'update:badge:count': [count: BadgeCount];
  }
}

/** Relays unread counts to badges. */
export class BadgeController {
  constructor() {
    vent.on('api:get:total:unread:count', ({ id, value }) => vent.pub('update:badge:count', { id, value }), this);
  }

  destroy(): void {
    vent.destroy(this);
  }
}
