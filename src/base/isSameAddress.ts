type Address = string | null | undefined;

/** Compares two email addresses, ignoring case. A missing or empty address equals none. */
export const isSameAddress = (one: Address, other: Address): boolean =>
  Boolean(one) && one?.toLowerCase() === other?.toLowerCase();
