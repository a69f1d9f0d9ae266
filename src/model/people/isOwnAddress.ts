import { isSameAddress } from '#base/isSameAddress';
import { ownAddress } from '#service/session/storedSession';

/** Whether this is the main address of the signed-in user. Aliases don't count: the service replaces them. */
export const isOwnAddress = (address: string | null | undefined): boolean => isSameAddress(address, ownAddress());
