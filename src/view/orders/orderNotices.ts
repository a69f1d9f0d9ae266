import type { AlertOptions } from '#app/alert';
import type { Order } from '#app/unsavedWork';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { KeptOrder } from '#service/session/keptWork';

/** The message of a failure whose order may have been carried out all the same. */
export const UNCONFIRMED = 'unconfirmed';

const listOf = (orders: readonly Order[], texts: Record<Order['kind'], string>) =>
  orders
    .map(({ kind, name }) => {
      const text = name === undefined ? texts[kind].replace(/\s?: %name%$/, '.') : texts[kind];
      return fill(text, { '%name%': name || Locale.Message.NO_SUBJECT });
    })
    .join('\n');

/** For orders that were not carried out, because the connection or the session had ended. */
export function undoneNotice(orders: Order[], hasExpired = false): AlertOptions {
  const { TITLE, ORDERS } = Locale.UnfinishedWork.LOST;
  return { title: hasExpired ? TITLE : Locale.InternetConnectionCheck.title, text: listOf(orders, ORDERS), orders };
}

/** For orders that may have been carried out. */
export function unconfirmedNotice(orders: KeptOrder[]): AlertOptions {
  const { TITLE, ORDERS, CHECK } = Locale.UnfinishedWork.UNCONFIRMED;
  return { title: TITLE, text: `${listOf(orders, ORDERS)}\n${CHECK}`, orders };
}

/** While the page is finding out. The order is still under way, so the notice need not keep it. */
export function askingNotice(order: Order): AlertOptions {
  const { TITLE, ORDERS, ASKING } = Locale.UnfinishedWork.UNCONFIRMED;
  return { title: TITLE, text: `${listOf([order], ORDERS)}\n${ASKING}` };
}
