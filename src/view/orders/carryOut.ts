import { enterRequest, type Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { type Answer, type Failure, failure, hasAnswered } from '#service/transport/answer';
import { type Notices, tellRefusal } from '../onRefusal';
import { UNCONFIRMED, unconfirmedNotice } from './orderNotices';
import { outcomeOf } from './outcomeOf';

/** In place of a lost answer to what the service has carried out. */
export const RECOVERED = {};

/** The status of a gateway that has passed a request on, and got no answer in time. */
const GATEWAY_TIMEOUT = 504;

/**
 * Carries out what the user has ordered, which may take several requests. The order is on the list of unsaved work until
 * its outcome is known. If an answer is lost, the service is asked whether the order was carried out, until it answers:
 * the result then is an empty success or the failure. Pass a failure to `tellUndone`.
 */
export function carryOut<T extends object>(
  order: Order,
  run: () => Promise<Answer<T>>,
): Promise<Answer<T | Record<string, never>>> {
  return enterRequest(findOutcome(order, run()), order);
}

async function findOutcome<T extends object>(order: Order, request: Promise<Answer<T>>) {
  const answer = await request;
  if (hasAnswered(answer)) return answer;
  const known = new AbortController();
  let isTold = false;
  const tell = () => {
    if (!isTold) vent.pub('alert:event', { ...unconfirmedNotice([order], true), signal: known.signal });
    isTold = true;
  };
  const isDone = await outcomeOf(order, tell);
  known.abort();
  if (isDone) return RECOVERED;
  const isKnown = isDone === false && (isTold || !mayFollow(order, answer));
  return failure(0, isKnown ? 'error' : UNCONFIRMED);
}

/** Whether an order that is not carried out yet may still be: the service was slow, or its list of campaigns is behind. */
const mayFollow = ({ kind }: Order, { responseStatus }: Answer<unknown>): boolean =>
  kind === 'campaign' || responseStatus?.message === 'timeout' || responseStatus?.errorCode === GATEWAY_TIMEOUT;

/** Tells why an order was not carried out. It stays on the list of unsaved work until the user has read that. */
export const tellUndone = (order: Order, { responseStatus }: Failure, notices?: Notices): void =>
  tellRefusal(responseStatus, { ...notices, order });
