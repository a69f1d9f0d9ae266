import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';

const address = /^\/channel\/app\/([^/?]*)/;
const wrongKey = 4001;
/** Seconds without traffic after which the client pings. */
const activityTimeout = 120;

interface ClientFrame {
  event?: unknown;
  data?: { channel?: unknown };
}

/** The WebSocket end of the real-time channel. It keeps nothing for a socket that is not connected. */
export class ChannelServer {
  private readonly server = new WebSocketServer({ noServer: true, clientTracking: false });
  /** The names of the channels that each socket has subscribed. */
  private readonly sockets = new Map<WebSocket, Set<string>>();
  private socketCount = 0;
  private refusesUntil = 0;

  constructor(private readonly key: string) {}

  /** Handles an HTTP server's "upgrade" event. Requests for other paths are left to other listeners. */
  readonly upgrade = (request: IncomingMessage, stream: Duplex, head: Buffer): void => {
    const key = address.exec(request.url ?? '')?.[1];
    if (key === undefined) return;
    if (Date.now() < this.refusesUntil) stream.destroy();
    else this.server.handleUpgrade(request, stream, head, (socket) => this.accept(socket, key));
  };

  publish(channel: string, event: string, data: unknown): void {
    for (const socket of this.subscribersOf(channel)) send(socket, event, data, channel);
  }

  subscribersOf(channel: string): WebSocket[] {
    return [...this.sockets].filter(([, channels]) => channels.has(channel)).map(([socket]) => socket);
  }

  /** Drops all sockets without a closing frame, and refuses new ones for so many milliseconds. */
  cut(refuseFor = 0): void {
    this.refusesUntil = Date.now() + refuseFor;
    for (const socket of this.sockets.keys()) socket.terminate();
    this.sockets.clear();
  }

  private accept(socket: WebSocket, key: string): void {
    // An unhandled protocol error would crash the process.
    socket.on('error', () => socket.terminate());
    if (key !== this.key) {
      send(socket, 'pusher:error', { code: wrongKey, message: 'There is no application with this key.' });
      socket.close(wrongKey);
      return;
    }
    const channels = new Set<string>();
    this.sockets.set(socket, channels);
    socket.on('close', () => this.sockets.delete(socket));
    socket.on('message', (text) => respond(socket, channels, parse(`${text}`)));
    const greeting = { socket_id: `1.${++this.socketCount}`, activity_timeout: activityTimeout };
    send(socket, 'pusher:connection_established', greeting);
  }
}

function respond(socket: WebSocket, channels: Set<string>, { event, data }: ClientFrame): void {
  if (event === 'pusher:ping') send(socket, 'pusher:pong', {});
  const channel = data?.channel;
  if (typeof channel !== 'string') return;
  if (event === 'pusher:unsubscribe') channels.delete(channel);
  if (event === 'pusher:subscribe') {
    channels.add(channel);
    send(socket, 'pusher_internal:subscription_succeeded', {}, channel);
  }
}

function parse(text: string): ClientFrame {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

/** In the server's frames, `data` is itself a JSON text. */
function send(socket: WebSocket, event: string, data: unknown, channel?: string): void {
  socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));
}
