import { isEmail } from '#base/isEmail';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import type { SaveMessageRequest } from '#widgets/drafts/SaveMessageRequest';

/** Files, signatories, viewers, confirmation, and the panel after the send. */
export type Step = 'initial' | 'to' | 'cc' | 'confirm' | 'complete';

/** The signatories are the message's To recipients, the viewers its Cc recipients. */
export type AddressStep = 'to' | 'cc';

export interface Wizard {
  status: Step;
  /** What stands in the address fields. */
  fields: Record<AddressStep, readonly string[]>;
  /** The documents must be signed in the order of the fields. */
  signOrder: boolean;
  /** The signers that were last stored for a document, by the wizard or by the design view. */
  signingOrder: readonly DraftSignature[];
  /** Its subject, text, options and blind copies have no fields here, but may be changed in another window or device. */
  message: SaveMessageRequest;
  errorMessage: string;
  /** The user's last action continues after the uploads. */
  isWaiting: boolean;
  hideInstructions: boolean;
}

export const newWizard = (): Wizard => ({
  status: 'initial',
  fields: { to: Array(5).fill(''), cc: Array(3).fill('') },
  signOrder: false,
  signingOrder: [],
  message: fixedMessage(),
  errorMessage: '',
  isWaiting: false,
  hideInstructions: false,
});

export const signatoriesOf = ({ fields }: Wizard): string[] => fields.to.filter((value) => isEmail(value));

export const viewersOf = ({ fields }: Wizard): string[] => fields.cc.filter((value) => isEmail(value));

/** The message around the recipients, until somebody opens the draft as a message and writes there. */
function fixedMessage(): SaveMessageRequest {
  const { ESIGNATURE_TITLE, ESIGNATURE_BODY } = Locale.ESIGNATURE.COMPOSE;
  const allowed = { allowForward: true, allowReply: true, allowTracking: true, shareTracking: true };
  return {
    messageGuid: '',
    subject: ESIGNATURE_TITLE,
    recipients: { to: [], cc: [], bcc: [] },
    body: `<div>${ESIGNATURE_BODY}</div>`,
    bodyFormat: 'html',
    options: { ...allowed, fyeoType: 'disabled' },
  };
}

/** The message as it is saved. */
export const draftMessage = (messageGuid: string, wizard: Wizard): SaveMessageRequest => ({
  ...wizard.message,
  messageGuid,
  recipients: { ...wizard.message.recipients, to: signatoriesOf(wizard), cc: viewersOf(wizard) },
});

/** Takes over a message that was changed elsewhere. Who stays keeps their field. */
export function takeOver({ fields }: Wizard, message: SaveMessageRequest): Partial<Wizard> {
  const { to, cc } = message.recipients;
  return { message, fields: { to: fillFields(fields.to, to), cc: fillFields(fields.cc, cc) } };
}

function fillFields(values: readonly string[], addresses: readonly string[]): string[] {
  const filled = values.map((value) => (isEmail(value) && !addresses.includes(value) ? '' : value));
  const added = addresses.filter((address) => !filled.includes(address));
  // below the others, whose order may matter
  filled.splice(filled.findLastIndex(Boolean) + 1, added.length, ...added);
  return filled;
}

/** The address fields without this person. */
export function withoutRecipient({ fields }: Wizard, step: AddressStep, address: string): Wizard['fields'] {
  return { ...fields, [step]: fields[step].map((value) => (isSameAddress(value, address) ? '' : value)) };
}

/** The signatories for the confirmation, with their levels if they sign in order. */
export function signatoryRows(wizard: Wizard): DraftSignature[] {
  const signatories = signatoriesOf(wizard);
  const rows = signatories.map((emailAddress) => {
    const { order = 1 } = wizard.signingOrder.find((signer) => isSameAddress(signer.emailAddress, emailAddress)) ?? {};
    return { emailAddress, order };
  });
  const isOrdered = rows.length > 1 ? rows.some(({ order }) => order > 1) : wizard.signOrder;
  return isOrdered ? rows.sort((a, b) => a.order - b.order) : signatories.map((emailAddress) => ({ emailAddress }));
}
