import { App } from '#app/App';
import { store } from '#app/store';
import { currentListActions } from '#list/rows/currentList';
import type { MailListRow, OwnPortal } from './mailRow';

export function ownPortal(): OwnPortal {
  const { penCode = '', penGuid = '' } = App.getPref();
  return { penCode, penGuid };
}

export const storedRow = (mailId: string) => store.getState().currentList.find(mailId) as MailListRow | undefined;

export const storedRows = () => store.getState().currentList.list.flatMap((group) => group.collection as MailListRow[]);

/** Whether the stored row has every field of `next` already. The list re-renders a tile whose row object is new. */
export const isUnchanged = <Row extends object>(stored: Row, next: Partial<Row>): boolean =>
  Object.entries(next).every(([field, value]) => JSON.stringify(value) === JSON.stringify(stored[field as keyof Row]));

/** Changes fields of a listed row. */
export function changeRow(mailId: string, changes: Partial<MailListRow>): void {
  const row = storedRow(mailId);
  if (row && !isUnchanged(row, changes)) currentListActions.updateListItem(mailId, { ...row, ...changes });
}
