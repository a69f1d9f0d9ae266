import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { isRecent } from '#base/isRecent';
import type { Answer } from '../transport/answer';
import { encodePassword } from '../transport/encodePassword';
import { type Echo, MessagingAPI } from '../transport/MessagingAPI';
import { type Callback, type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import type { AttachmentRecord } from './AttachmentRecord';

/** A file's guid, alone or with the password that the user typed for the file. */
export type DetailsRequest = string | { guid: string; password?: string | false };

const detailsOperations = {
  getAttachmentDetails: operation<AttachmentRecord>()('api:get:attachment:details', (wanted: DetailsRequest) => {
    const { guid, password } = read(wanted);
    return {
      path: path`/attachments/${guid}/details`,
      json: { attachmentGuid: guid },
      ...(password && { headers: { 'x-vp-password': encodePassword(password) } }),
    };
  }),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof detailsOperations> {}
}

function read(wanted: DetailsRequest): { guid: string; password: string } {
  const { guid, password } = typeof wanted === 'string' ? { guid: wanted } : wanted;
  return { guid, password: password || '' };
}

/** A request and the callbacks waiting for it. */
interface SharedRequest {
  guid: string;
  password: string;
  callbacks: Array<Callback<AttachmentRecord> | undefined>;
  /** The successful response, cached for later callers. */
  record?: AttachmentRecord & { responseStatus?: undefined; timestamp: number };
}

const cacheLifetime = 5000;
let shared: SharedRequest[] = [];

/** Clears the cache. Call it when the user may change. */
export const forgetDetails = (): void => {
  shared = [];
};

/** Deduplicates requests, because several views ask for the same file's details at almost the same time. */
export const attachmentDetails = service(detailsOperations, () => ({
  getAttachmentDetails(wanted, callback) {
    const { guid, password } = read(wanted);
    shared = shared.filter(({ record }) => !record || isRecent(record.timestamp, cacheLifetime));
    // only the service can validate a password, so a different one needs its own request
    const same = shared.find((one) => isSameGuid(one.guid, guid) && (!password || one.password === password));
    if (same?.record) answerAll([callback], same.record, { attachmentGuid: guid });
    else same?.callbacks.push(callback);
    if (same) return undefined;

    const handle = MessagingAPI.request(detailsOperations.getAttachmentDetails.build(wanted));
    const own: SharedRequest = { guid, password, callbacks: [callback] };
    shared.push(own);
    handle.answer.then((given) => {
      const answer = given as Answer<AttachmentRecord> | undefined;
      if (answer && !answer.responseStatus) own.record = Object.assign(answer, { timestamp: Date.now() });
      else shared = shared.filter((one) => one !== own);
      // the cache outlives the callers' views, so it must not keep their callbacks
      const callbacks = own.callbacks.splice(0);
      // there is no response while the portal is in maintenance or suspended
      if (answer) answerAll(callbacks, answer, handle.echo);
    });
    return handle.request;
  },
}));

function answerAll(callbacks: SharedRequest['callbacks'], answer: Answer<AttachmentRecord>, request: Echo): void {
  for (const callback of callbacks) callback?.(answer, request);
  vent.pub('api:get:attachment:details:complete', answer, request);
}
