import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';
import type { Answer } from './answer';
import { type Echo, MessagingAPI, type RequestHandle, type RequestSpec } from './MessagingAPI';
import type { StoredAnswer } from './storedAnswer';

export type Callback<T> = (answer: Answer<T>, request: Echo) => void;

interface More<T, A extends unknown[], C extends string> {
  /** Where the end is told under another name than the event's own with ":complete". */
  completes?: C;
  /** Keeps what a successful answer brings, before anybody hears of it. */
  keep?(answer: T, request: Echo): void;
  /**
   * Where the answer to these arguments outlives the page, if it does. What is stored there goes to the callback at
   * once, marked `isCached`; the request is sent all the same, and its answer is told on the bus only.
   */
  stored?(...args: A): StoredAnswer<T> | undefined;
}

/**
 * One server operation: the event that asks for it, and how its arguments become a request.
 * `T` is the answer, `A` the arguments, `C` the event that tells its end.
 */
export interface Operation<T, A extends unknown[], E extends string, C extends string> extends More<T, A, C> {
  event: E;
  completes: C;
  build(...args: A): RequestSpec;
}

/** A row whose answer is bytes or a picture's address says so in its request. */
type SpecFor<T> = RequestSpec &
  ([T] extends [ArrayBuffer]
    ? { answer: 'bytes' }
    : [T] extends [string]
      ? { answer: 'image' }
      : { answer?: undefined });

/**
 * A row of an operation table, typed from its arguments to its events:
 * `getLabels: operation<{ results: LabelRecord[] }>()('api:get:labels', () => ({ path: '/labels' }))`
 */
export const operation =
  <T>() =>
  <A extends unknown[], E extends string, C extends string = `${E}:complete`>(
    event: E,
    build: (...args: A) => SpecFor<T>,
    more: More<T, NoInfer<A>, C> = {},
  ): Operation<T, A, E, C> => ({ event, build, ...more, completes: more.completes ?? (`${event}:complete` as C) });

// biome-ignore lint/suspicious/noExplicitAny: the rows of one table differ in their types; each keeps its own
type Table = Record<string, Operation<any, any, string, string>>;
type ArgsOf<O> = O extends Operation<infer T, infer A, string, string> ? [...A, callback?: Callback<T>] : never;
type AnswerOf<O> = O extends Operation<infer T, infer _A, string, string> ? T : never;

/** The bus events that follow from a table: `interface AppEvents extends OperationEvents<typeof labelOperations> {}`. */
export type OperationEvents<T extends Table> = {
  [K in keyof T as T[K]['event']]: ArgsOf<T[K]>;
} & {
  [K in keyof T as T[K]['completes']]: [answer: Answer<AnswerOf<T[K]>>, request: Echo];
};

/** A handler for each row; it sends, calls back with the answer, then tells the end on the bus. */
export type Handlers<T extends Table> = {
  [K in keyof T]: (...args: ArgsOf<T[K]>) => RequestHandle['request'] | undefined;
};

export type Service<T extends Table> = Handlers<T> & { bind(): void; unbind(): void };

/**
 * Makes the operations of a table callable, and answers their events once bound. `behaviour` replaces handlers that do
 * more than one request (a cache, a shared answer); it gets the plain ones to build on.
 */
export function service<T extends Table>(
  table: T,
  behaviour: (plain: Handlers<T>) => Partial<Handlers<T>> = () => ({}),
): Service<T> {
  const plain = Object.fromEntries(
    Object.entries(table).map(([name, row]) => [name, handler(row)]),
  ) as unknown as Handlers<T>;
  const handlers: Handlers<T> = { ...plain, ...behaviour(plain) };
  const context = {};
  return Object.assign(handlers, {
    bind() {
      for (const [name, row] of Object.entries(table))
        vent.on(row.event as EventName, handlers[name] as (...args: unknown[]) => unknown, context);
    },
    unbind: () => vent.destroy(context),
  });
}

const handler =
  (row: Table[string]) =>
  (...all: unknown[]) => {
    const callback = typeof all.at(-1) === 'function' ? (all.pop() as Callback<unknown>) : undefined;
    const stored = row.stored?.(...all);
    const known: Answer<unknown> | undefined = stored?.read();
    const handle = MessagingAPI.request(row.build(...all));
    MessagingAPI.handleRequest(handle, (answer, request) => {
      if (!answer.responseStatus) stored?.write(answer);
      complete(row, answer, request, known ? undefined : callback);
    });
    if (known) callback?.(known, { ...handle.echo, isCached: true });
    return handle.request;
  };

/** What follows every answer: keep, call back, tell. */
export function complete(
  row: Table[string],
  answer: Answer<unknown>,
  request: Echo,
  callback?: Callback<unknown>,
): void {
  if (!answer.responseStatus) row.keep?.(answer, request);
  callback?.(answer, request);
  if (!request.skipEvent) vent.pub(row.completes as EventName, ...([answer, request] as Args<AppEvents, EventName>));
}
