import type { FolderTable } from '#app/routing/route';

/**
 * The order in which a mailbox's folders enter `byName`, where the last one of a name has it. An old mailbox that was
 * imported as a folder has an inbox of its own, which must not take the place of the real one.
 */
export const nestedFirst = <Folder extends { lv?: number }>(folders: readonly Folder[]): Folder[] =>
  folders.toSorted((one, other) => (other.lv ?? 0) - (one.lv ?? 0));

const hasName = ({ byId, byName }: FolderTable, key: string): boolean => byName[byId[key] ?? ''] === key;

/** Counts are kept by name. A folder whose name belongs to another one has none. */
export const countOf = (table: FolderTable, key: string): number =>
  hasName(table, key) ? (table.byNameCount[table.byId[key]!] ?? 0) : 0;

export function keepCount(table: FolderTable, key: string, count: number): void {
  if (hasName(table, key)) table.byNameCount[table.byId[key]!] = count;
}
