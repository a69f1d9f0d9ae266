/** Somebody whom a message, a file or a signature names. */
export interface PersonRecord {
  email: string;
  firstName?: string;
  lastName?: string;
  guid?: string;
}
