import { isEmail } from '#base/isEmail';
import { isSameAddress } from '#base/isSameAddress';
import { isSamePerson } from '#model/people/isSamePerson';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';

/** Files, signatories, viewers, confirmation, and the panel after the send. */
export type Step = 'initial' | 'to' | 'cc' | 'confirm' | 'complete';

/** The signatories are the message's To recipients, the viewers its Cc recipients. */
export type AddressStep = 'to' | 'cc';

export interface Wizard {
  status: Step;
  /** What stands in the address fields. It becomes `toEmail` and `ccEmail` when the user leaves the step. */
  fields: Record<AddressStep, readonly string[]>;
  toEmail: string[];
  ccEmail: string[];
  /** The documents must be signed in the order of the fields. */
  signOrder: boolean;
  /** The signers that were last stored for a document, by the wizard or by the design view. */
  signingOrder: readonly DraftSignature[];
  errorMessage: string;
  /** The user's last action continues after the uploads. */
  isWaiting: boolean;
  hideInstructions: boolean;
}

export const newWizard = (): Wizard => ({
  status: 'initial',
  fields: { to: Array(5).fill(''), cc: Array(3).fill('') },
  toEmail: [],
  ccEmail: [],
  signOrder: false,
  signingOrder: [],
  errorMessage: '',
  isWaiting: false,
  hideInstructions: false,
});

export const typedSignatories = ({ fields }: Wizard): string[] => fields.to.filter((value) => isEmail(value));

/** Whether every filled field holds an address, and none of them twice. */
export function filterEmail(values: readonly string[]): boolean {
  const filled = values.filter(Boolean).map((value) => value.toLowerCase());
  return filled.every((value) => isEmail(value)) && new Set(filled).size === filled.length;
}

/** The change that takes a person off the message and out of their field. */
export function withoutRecipient(wizard: Wizard, step: AddressStep, address: string): Partial<Wizard> {
  const stays = (other: string) => !isSameAddress(other, address);
  const fields = { ...wizard.fields, [step]: wizard.fields[step].map((value) => (stays(value) ? value : '')) };
  if (step === 'cc') return { fields, ccEmail: wizard.ccEmail.filter(stays) };
  const signingOrder = wizard.signingOrder.filter(({ emailAddress }) => stays(emailAddress));
  return { fields, toEmail: wizard.toEmail.filter(stays), signingOrder };
}

/** What the user has chosen about the signers. */
export type SignerChoice = Pick<Wizard, 'toEmail' | 'signOrder'>;

/** What has changed since `previous`. Removing people does not change the order of the others. */
export function signerChange(previous: SignerChoice | undefined, next: SignerChoice): 'none' | 'removals' | 'order' {
  const remaining = previous?.toEmail.filter((address) => next.toEmail.includes(address));
  if (previous?.signOrder !== next.signOrder || remaining?.join() !== next.toEmail.join()) return 'order';
  return previous.toEmail.length === next.toEmail.length ? 'none' : 'removals';
}

/**
 * The signers to store for a document: the wizard's signatories, with the boxes they have. They sign in the wizard's
 * order or, with `keepsLevels`, in the stored one.
 */
export function signersOf(
  { toEmail, signOrder }: SignerChoice,
  stored: readonly DraftSignature[],
  keepsLevels = false,
): DraftSignature[] {
  const signers = toEmail.map((emailAddress, index) => {
    const { order, placeholders } = stored.find((signer) => isSamePerson(signer.emailAddress, emailAddress)) ?? {};
    const ownOrder = signOrder ? index + 1 : 1;
    return {
      emailAddress,
      order: keepsLevels ? order || 1 : ownOrder,
      ...(placeholders?.length && { placeholders }),
    };
  });
  const levels = [...new Set(signers.map(({ order }) => order))].sort((a, b) => a - b);
  return signers.map((signer) => ({ ...signer, order: levels.indexOf(signer.order) + 1 }));
}

/** The signatories for the confirmation, with their levels if they sign in order. */
export function signatoryRows({ toEmail, signOrder, signingOrder }: Wizard): DraftSignature[] {
  const rows = toEmail.map((emailAddress) => {
    const { order = 1 } = signingOrder.find((signer) => isSameAddress(signer.emailAddress, emailAddress)) ?? {};
    return { emailAddress, order };
  });
  const isOrdered = rows.length > 1 ? rows.some(({ order }) => order > 1) : signOrder;
  return isOrdered ? rows.sort((a, b) => a.order - b.order) : toEmail.map((emailAddress) => ({ emailAddress }));
}
