import { bareGuid } from '#base/guid';
import { whileLocked } from '#base/whileLocked';
import { Locale } from '#locale/Locale';
import { showNotice } from '../notices';

const lockOf = (guid: string) => `campaign import ${bareGuid(guid)}`;

/** Runs an import once no other window imports into the campaign, starts it or removes its recipients. */
export const whileImporting = <T>(guid: string, importAll: () => Promise<T>): Promise<T> =>
  whileLocked(lockOf(guid), importAll);

/** Does nothing but tell the user if another window is importing recipients, whom the action would miss. */
export async function unlessImporting<T>(guid: string, action: () => Promise<T>): Promise<T | undefined> {
  const locks = globalThis.navigator?.locks;
  const act = (lock: Lock | null) => (lock ? action() : showNotice(Locale.ECAMPAIGN.IMPORT_ELSEWHERE));
  return locks
    ? locks.request(lockOf(guid), { mode: 'shared', ifAvailable: true }, act as () => Promise<T>).catch(action)
    : action();
}
