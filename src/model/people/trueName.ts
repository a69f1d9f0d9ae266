import { isSameAddress } from '#base/isSameAddress';

/**
 * Anybody can call themselves "Ann <ann@acme.example>". Such a name follows the real address, which stands first
 * because the end of a line may be cut off.
 */
export const trueName = (name: string, address: string | null | undefined): string =>
  address && name.includes('@') && !isSameAddress(name, address) ? `${address} (${name})` : name;
