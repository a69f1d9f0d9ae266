import { App } from '#app/App';
import { getAnswer, setAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { recordOf } from '#base/recordOf';
import { currentSessionToken } from '../session/storedSession';
import type { Answer } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import { path } from '../transport/path';

interface SettingsQuery {
  serviceGuid: string;
  /** The settings to return; all of them if omitted. */
  names?: string;
}

type Settings = Record<string, unknown> & { timestamp?: number };
type Callback = (answer: Answer<Settings>) => void;

declare module '#base/bus' {
  interface AppEvents {
    'api:temp:get:service:settings:complete': [answer: Answer<Settings>];
  }
}

const lifetime = 86_400_000;
/** Milliseconds in which calls are collected into one request. */
const batchDelay = 10;
/** A cached response is refreshed once calls have paused for `refreshDelay` ms, or kept coming for `refreshWindow`. */
const refreshDelay = 5000;
const refreshWindow = 300_000;

/** The callers that wait for a request, by cache key. */
const waiting = new Map<string, Callback[]>();
const refreshes = new Map<string, { since: number; timer: ReturnType<typeof setTimeout> }>();

const keyOf = ({ names = '', serviceGuid }: SettingsQuery) => `${names}-${serviceGuid}`;
/** The cached responses, by query. */
const readCache = () => recordOf(getAnswer('tempServiceSettings')) as Record<string, Answer<Settings> & Settings>;

/** Reads a portal's settings from the directory. A response is cached for a day, or until sign-out. */
export function tempGetServiceSettings(query: SettingsQuery, callback: Callback = () => {}): void {
  const cached = readCache()[keyOf(query)];
  if (!cached?.timestamp || cached.timestamp + lifetime <= Date.now()) {
    enqueue(query, callback);
    return;
  }
  callback(cached);
  vent.pub('api:temp:get:service:settings:complete', cached);
  refreshLater(query);
}

function enqueue(query: SettingsQuery, ...callbacks: Callback[]): void {
  const key = keyOf(query);
  if (!waiting.has(key)) setTimeout(() => void send(query), batchDelay);
  waiting.set(key, [...(waiting.get(key) ?? []), ...callbacks]);
}

function refreshLater(query: SettingsQuery): void {
  const key = keyOf(query);
  const { since = Date.now(), timer } = refreshes.get(key) ?? {};
  if (Date.now() - since >= refreshWindow) return;
  clearTimeout(timer);
  const refresh = () => {
    refreshes.delete(key);
    // a sign-out may have removed the entry
    if (readCache()[key]) enqueue(query);
  };
  refreshes.set(key, { since, timer: setTimeout(refresh, refreshDelay) });
}

async function send(query: SettingsQuery): Promise<void> {
  const { serviceGuid, names } = query;
  const key = keyOf(query);
  const token = currentSessionToken() ?? false;
  const answer = (await MessagingAPI.request({
    base: 'central',
    path: path`/temp/services/${serviceGuid}/settings/`,
    query: { serviceGuid, token, names },
  }).answer) as Answer<Settings> | undefined;

  const callbacks = waiting.get(key) ?? [];
  waiting.delete(key);
  if (!answer) return;
  if (!answer.responseStatus && !App.isBetweenSessions)
    setAnswer('tempServiceSettings', JSON.stringify({ ...readCache(), [key]: { ...answer, timestamp: Date.now() } }));
  for (const callback of callbacks) callback(answer);
  vent.pub('api:temp:get:service:settings:complete', answer);
}
