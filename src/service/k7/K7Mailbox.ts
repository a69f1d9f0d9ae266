/*
 * Offers mailbox commands both as methods and as bus events. Each method has `K7Service` send the
 * command and passes the handle to `finish`, which waits for the parsed result, gives it to the
 * caller's callback and then publishes it as a completion event. Callers need `bind` only for the
 * events; the methods work without it.
 */
import { vent } from '#base/bus';
import type { PersonRecord } from '../user/PersonRecord';
import { K7RequestHandler, type LegacyHandle, type LegacyRpcResult } from './K7RequestHandler';
import { K7Service } from './K7Service';

export interface LegacyMessage {
  /** With dashes. */
  guid: string;
  /** In the form "new Date(<milliseconds>)". */
  date: string;
  isRetrieved: boolean;
  sender: PersonRecord;
  subject: string;
}

/**
 * `data` is optional in these results: a request that got no response or an unparsable one has
 * none, so check `success` first.
 */
type Messages = LegacyRpcResult<{ messages: LegacyMessage[] }>;
type Unread = LegacyRpcResult<{ activeMsgs: number }>;
type Callback<R> = (result: R) => void;

/**
 * The event arguments are derived from the methods, so a changed signature changes its event too,
 * including the optional callback at the end.
 */
declare module '#base/bus' {
  interface AppEvents {
    'api:legacy:get:message:list': Parameters<typeof K7Mailbox.getMessageList>;
    'api:get:archive:message:list': Parameters<typeof K7Mailbox.getArchiveMessageList>;
    'api:delete:message': Parameters<typeof K7Mailbox.deleteMessage>;
    'api:archive:message': Parameters<typeof K7Mailbox.archiveMessage>;
    'api:get:unread:count': Parameters<typeof K7Mailbox.getUnreadCount>;
    'api:get:archive:message:list:complete': [result: Messages];
    'api:delete:message:complete': [result: LegacyRpcResult];
    'api:archive:message:complete': [result: LegacyRpcResult];
    'api:get:unread:count:complete': [result: Unread];
  }
}

/** The message operations that still use the legacy command API. */
export const K7Mailbox = {
  getMessageList(
    page: number,
    responseType: string,
    pageSize: number,
    group: string,
    search: string,
    sortType: string,
    direction: string,
    callback?: Callback<Messages>,
  ): AbortController {
    const handle = K7Service.getMessageList(page, responseType, pageSize, group, search, sortType, direction);
    return finish(handle, callback, (result) => vent.pub('api:get:message:list:complete', result, {}));
  },

  // Fixes everything but the page and the search: group "archive", basic responses, sorted by date
  // descending. Omitted criteria are sent as an empty string.
  getArchiveMessageList(
    page: number,
    pageSize: number,
    searchCriteria?: string,
    callback?: Callback<Messages>,
  ): AbortController {
    const handle = K7Service.getMessageList(page, 'basic', pageSize, 'archive', searchCriteria ?? '', 'date', 'desc');
    return finish(handle, callback, (result) => vent.pub('api:get:archive:message:list:complete', result));
  },

  /**
   * Moves messages into the trash, or out of it if they are there. With `purgeMsg`, deletes them permanently. Use
   * `requestRemoval`, which knows where they are.
   */
  deleteMessage(guids: string[] = [], purgeMsg = false, callback?: Callback<LegacyRpcResult>): void {
    // Published without arguments, the event sends an empty list and `purgeMsg` false, so a
    // permanent deletion has to be asked for.
    finish(K7Service.deleteMessage(guids, purgeMsg), callback, (result) =>
      vent.pub('api:delete:message:complete', result),
    );
  },

  archiveMessage(guids: string[], callback?: Callback<LegacyRpcResult>): void {
    finish(K7Service.archiveMessage(guids), callback, (result) => vent.pub('api:archive:message:complete', result));
  },

  getUnreadCount(callback?: Callback<Unread>): void {
    finish(K7Service.getUnreadCount(), callback, (result) => vent.pub('api:get:unread:count:complete', result));
  },

  recallMessage(guid: string, message: string, callback?: Callback<LegacyRpcResult>): void {
    finish(K7Service.recallMessage(guid, message), callback, (result) =>
      vent.pub('api:recall:message:complete', result, {}),
    );
  },

  // The methods can be passed as bare functions because none of them uses `this`. The common
  // context lets `unbind` remove them all together.
  bind(): void {
    vent.on('api:legacy:get:message:list', K7Mailbox.getMessageList, context);
    vent.on('api:get:archive:message:list', K7Mailbox.getArchiveMessageList, context);
    vent.on('api:delete:message', K7Mailbox.deleteMessage, context);
    vent.on('api:archive:message', K7Mailbox.archiveMessage, context);
    vent.on('api:get:unread:count', K7Mailbox.getUnreadCount, context);
  },

  unbind: () => vent.destroy(context),
};

/**
 * Serves only by its identity, as the key of this object's subscriptions. It is read when `bind`
 * or `unbind` runs, so it may be defined after `K7Mailbox`.
 */
const context = {};

/**
 * Returns the abort controller at once, before the result is there. The casts to `R` check nothing
 * at run time; each method has to pair its command with the right result type.
 */
function finish<R extends LegacyRpcResult>(
  handle: LegacyHandle,
  callback: Callback<R> | undefined,
  publish: Callback<R>,
) {
  // Both steps run inside the completion, so if a wrapper of `onRequestComplete` holds a result
  // back, neither the callback nor the event happens.
  K7RequestHandler.handleRequest(handle, (result) => {
    callback?.(result as R);
    publish(result as R);
  });
  return handle.request;
}
