/**
 * The senders and recipients of the sample messages. Acme Advisers is an accounting firm; the others are its clients.
 */
export const petra = 'professional@acme.example';
export const gustav = 'guest@acme.example';
export const adele = 'admin@acme.example';
export const wanda = 'wanda@acme.example';
export const konrad = 'konrad@acme.example';
export const salome = 'salome@acme.example';
/** Left the firm; the account is disabled. */
export const ole = 'ole@acme.example';
/** Client: a school. */
export const noor = 'noor@lighthouse.example';
export const tamsin = 'tamsin@lighthouse.example';
/** Client: a cider press. */
export const bruno = 'bruno@birnbaum.example';
export const mabel = 'mabel@birnbaum.example';
/** Client: a boatyard. */
export const yannick = 'yannick@harbour.example';
export const fenja = 'pending@harbour.example';
