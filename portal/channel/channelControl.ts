/*
 * Lets tests and demos look at and disturb the notification channel: list live sessions with their
 * socket counts, publish made-up events, cut sockets and end sessions. It works across the vaults
 * of all portals.
 */
import type { Routes } from '../routes.ts';
import type { World } from '../World.ts';
import type { ChannelServer } from './ChannelServer.ts';
import { listenersOf } from './notificationSessions.ts';

const allListeners = ({ vaults }: World) => [...vaults.values()].flatMap(listenersOf);

export const channelControlRoutes = (channel: ChannelServer): Routes => ({
  'GET /channel': ({ world }) =>
    allListeners(world).map((listener) => ({ ...listener, sockets: channel.subscribersOf(listener.token).length })),
  'POST /channel/events': ({ world, body }) => {
    const listeners = allListeners(world);
    // Accepts a single event or an array of them.
    for (const { emailAddress, event, data } of [body].flat())
      for (const listener of listeners)
        if (listener.emailAddress === emailAddress) channel.publish(listener.token, event, data);
  },
  'POST /channel/cut': ({ body }) => channel.cut(body.refuseFor),
  'DELETE /channel/sessions': ({ world, query }) => {
    // Without an address in the query, each session is compared with its own and therefore
    // deleted, expired ones included.
    for (const { listeners } of world.vaults.values())
      for (const [token, { emailAddress }] of listeners)
        if (emailAddress === (query.get('emailAddress') ?? emailAddress)) listeners.delete(token);
  },
});
