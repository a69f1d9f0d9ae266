/** A sender, recipient or signer. */
export interface PersonRecord {
  email: string;
  firstName?: string;
  lastName?: string;
  guid?: string;
}
