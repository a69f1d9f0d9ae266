import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';
import type { ConnectorAnswer, ConnectorFailure } from '#model/mail/ConnectorAnswer';
import type { ResultPage } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';
import type { Account } from './Account';
import { unanswered } from './send';

type AnswerOf<A> = Required<A> extends [...unknown[], (answer: infer T) => void] ? T : unknown;

/** Handlers by request event. Each gets the event's arguments and resolves to the answer for its callback. */
export type Requests = {
  [E in EventName]?: (...args: Args<AppEvents, E>) => Promise<AnswerOf<AppEvents[E]> | undefined> | undefined;
};

/** What is published as the request's name plus ":complete", after the callback. */
type Completion = 'nothing' | 'answer' | 'answer and id';

const publish = (event: string, ...args: unknown[]) => vent.pub(event as EventName, ...(args as never));

/** Subscribes a table of requests until the account is destroyed. */
export function serve(account: Account, requests: Requests, completion: Completion = 'nothing'): void {
  for (const [event, handler] of Object.entries(requests)) {
    const onRequest = async (...args: unknown[]) => {
      const callback = typeof args.at(-1) === 'function' ? (args.pop() as (answer: unknown) => void) : undefined;
      const answer = await (handler as (...args: unknown[]) => unknown)(...args);
      callback?.(answer);
      if (completion === 'answer') publish(`${event}:complete`, answer);
      if (completion === 'answer and id') publish(`${event}:complete`, answer, args[0]);
    };
    vent.on(event as EventName, onRequest, account);
  }
}

export type SearchAnswer<Row = unknown> = ConnectorAnswer<ResultPage<Row>>;

/** Runs a list's search once the account is checked, and publishes exactly one completion for it. */
export async function answerSearch(
  account: Account,
  event: EventName,
  request: ListRequestParams,
  search: (request: ListRequestParams) => Promise<SearchAnswer>,
  unconnectedPage: () => ResultPage<unknown>,
): Promise<void> {
  // A token that is still unconfirmed means that the provider did not respond to the check.
  const answer = (await account.ready()) ? await search(request) : account.token && unanswered('timeout');
  // The search itself may have ended the connection.
  // What an empty list says by itself is how to connect the account.
  const page = answer && account.token ? { custom: [], ...answer } : unconnectedPage();
  publish(`${event}:complete`, 'error' in page && page.error ? asListFailure(page, request) : page, request);
}

/** Subscribes a list's search. `unconnectedPage` is its result while the account is not connected. */
export function serveSearch(
  account: Account,
  event: EventName,
  search: (request: ListRequestParams) => Promise<SearchAnswer>,
  unconnectedPage: () => ResultPage<unknown>,
): void {
  const onSearch = (...[request = {}]: unknown[]) =>
    answerSearch(account, event, request as ListRequestParams, search, unconnectedPage);
  vent.on(event, onSearch, account);
}

/** Publishes a page that no list has asked for. */
export const pushPage = (search: EventName, page: ResultPage<unknown>): void => publish(`${search}:complete`, page);

/**
 * Lists recognize a failure by `responseStatus`, and show its message. A background refresh fails like one without a
 * response, which keeps the rows and shows nothing: otherwise an outage would bring an alert every minute.
 */
function asListFailure(failure: ConnectorFailure, { softRefresh }: ListRequestParams): ConnectorFailure {
  const { code, message = '' } = failure.error;
  const { responseStatus } = softRefresh
    ? unanswered('timeout')
    : { responseStatus: { errorCode: `${code}`, message } };
  return { responseStatus, ...failure };
}

/** The outcome of a batch, for its `BatchCallback`. */
export const firstFailure = (answers: Array<ConnectorAnswer<object>>): ConnectorFailure | undefined =>
  answers.find((answer): answer is ConnectorFailure => Boolean(answer.error));
