/** Who writes in the sample messages. Acme Advisers look after the books, taxes and estates of the others. */
export const petra = 'professional@acme.example';
export const gustav = 'guest@acme.example';
export const adele = 'admin@acme.example';
export const wanda = 'wanda@acme.example';
export const konrad = 'konrad@acme.example';
export const salome = 'salome@acme.example';
/** Left the firm; the account is disabled. */
export const ole = 'ole@acme.example';
/** The school on the lighthouse hill. */
export const noor = 'noor@lighthouse.example';
export const tamsin = 'tamsin@lighthouse.example';
/** The cider press. */
export const bruno = 'bruno@birnbaum.example';
export const mabel = 'mabel@birnbaum.example';
/** The boatyard. */
export const yannick = 'yannick@harbour.example';
export const fenja = 'pending@harbour.example';
