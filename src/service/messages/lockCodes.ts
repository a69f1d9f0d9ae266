/** The error codes of a locked message: the account password is missing, the PIN is missing, or either is wrong. */
export const lockCodes = [36, 37, 38];
