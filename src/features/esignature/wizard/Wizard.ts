import { isEmail } from '#base/isEmail';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { isSamePerson } from '#model/people/isSamePerson';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer, MessageRecord } from '#service/messages/MessageRecord';
import type { DraftMessage } from '#service/messages/oneMessage';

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
  /** The draft as another window or device has saved it last. The wizard keeps what it has no fields for. */
  savedElsewhere: MessageRecord | undefined;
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
  savedElsewhere: undefined,
  errorMessage: '',
  isWaiting: false,
  hideInstructions: false,
});

export const signatoriesOf = ({ fields }: Wizard): string[] => fields.to.filter((value) => isEmail(value));

export const viewersOf = ({ fields }: Wizard): string[] => fields.cc.filter((value) => isEmail(value));

const messageOptions = {
  allowForward: true,
  allowReply: true,
  allowTracking: true,
  shareTracking: true,
  fyeoType: 'disabled',
} as const;

function fixedContent() {
  const { ESIGNATURE_TITLE, ESIGNATURE_BODY } = Locale.ESIGNATURE.COMPOSE;
  const body = `<div>${ESIGNATURE_BODY}</div>`;
  return { subject: ESIGNATURE_TITLE, body, bodyFormat: 'html', options: messageOptions };
}

const contentOf = ({ subject, body, bodyFormat, messageOptions, expiryDate, expiryGroup }: MessageRecord) => ({
  subject,
  body,
  bodyFormat,
  options: { ...messageOptions, expiryDate, expiryGroup },
});

export function addressesOf({ to = [], cc = [], bcc = [] }: MessageAnswer) {
  const [signatories, viewers, blindCopies] = [to, cc, bcc].map((people) => people.map(({ email }) => email));
  return { to: signatories!, cc: viewers!, bcc: blindCopies! };
}

/** The message as it is saved. */
export const draftMessage = (messageGuid: string, wizard: Wizard): DraftMessage => ({
  messageGuid,
  ...(wizard.savedElsewhere ? contentOf(wizard.savedElsewhere) : fixedContent()),
  recipients: { to: signatoriesOf(wizard), cc: viewersOf(wizard), bcc: addressesOf(wizard.savedElsewhere ?? {}).bcc },
});

/** Takes over what was changed elsewhere in a draft, which was `common` to both before. */
export function mergeStored({ fields }: Wizard, common: MessageAnswer, stored: MessageRecord): Partial<Wizard> {
  const [before, after] = [addressesOf(common), addressesOf(stored)];
  const merge = (step: AddressStep) => mergeField(fields[step], before[step], after[step]);
  return { fields: { to: merge('to'), cc: merge('cc') }, savedElsewhere: stored };
}

function mergeField(values: readonly string[], before: string[], after: string[]): string[] {
  const isIn = (list: string[], address: string) => list.some((one) => isSamePerson(one, address));
  const merged = values.map((value) => (isIn(before, value) && !isIn(after, value) ? '' : value));
  const added = after.filter((address) => !isIn(before, address) && !isIn(merged, address));
  // below the others, whose order may matter
  merged.splice(merged.findLastIndex(Boolean) + 1, added.length, ...added);
  return merged;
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
