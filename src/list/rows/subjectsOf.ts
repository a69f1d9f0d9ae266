import { type State, store } from '#app/store';
import { bareGuid, isGuid } from '#base/guid';

const longest = 3;

/** Names messages or mails to the user. Undefined if they are not listed. */
export function subjectsOf(ids: readonly string[]): string | undefined {
  // a window without a list has no such slice
  const { currentList }: Partial<State> = store.getState();
  const keys = ids.slice(0, longest).map((id) => (isGuid(id) ? bareGuid(id) : id));
  const names = keys.flatMap((key) => (currentList?.find(key) as { subject?: string } | undefined)?.subject ?? []);
  if (names.length === 0) return undefined;
  return [...names, ...(ids.length > longest ? ['…'] : [])].join(', ');
}
