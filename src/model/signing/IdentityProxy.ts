/** A sign-in service at which a signer can prove their identity again. */
export interface IdentityProxy {
  name: string;
  url: string;
}
