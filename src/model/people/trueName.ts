import { isSameAddress } from '#base/isSameAddress';

/** Whether a name could be taken for an address. Some fonts draw the wide "＠" and the small "﹫" like "@". */
export const hasAtSign = (name: string): boolean => /[@＠﹫]/.test(name);

/**
 * Anybody can call themselves "Ann <ann@acme.example>". Such a name follows the real address, which stands first
 * because the end of a line may be cut off.
 */
export const trueName = (name: string, address: string | null | undefined): string =>
  address && hasAtSign(name) && !isSameAddress(name, address) ? `${address} (${name})` : name;
