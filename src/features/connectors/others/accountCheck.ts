import type { Account } from '../account/Account';
import type { AccountCheck } from '../account/Provider';

/** Confirms a token by reading `url`. Only a rejection refutes it; after any other failure it is checked again later. */
export async function checkByReading(account: Account, url: string): Promise<AccountCheck> {
  const answer = await account.sendUnchecked<{ email?: string }>({ url });
  if (!answer.error) return { address: answer.email };
  return answer.error.code === 401 || answer.error.code === 403 ? 'refused' : 'unknown';
}
