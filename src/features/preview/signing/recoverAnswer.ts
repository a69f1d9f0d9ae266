import { isOwnSigner } from '#model/signing/signingRules';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { type Answer, codeOf } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';

/** Turns the lost answer to a signature or a decline into a success if the service has counted it all the same. */
export async function recoverAnswer(
  outcome: 'signed' | 'declined',
  guid: string,
  request: Promise<Answer<object>>,
): Promise<Answer<object>> {
  const answer = await request;
  if (!answer.responseStatus || codeOf(answer) !== 0) return answer;
  const found = await askRenewing<{ signatures: SignatureRecord[] }>((done) =>
    ServiceAttachment.getSignatures(guid, done),
  );
  const hasCounted = (one: SignatureRecord) => isOwnSigner(one) && Boolean(one[`${outcome}Date`]);
  return !found.responseStatus && found.signatures.some(hasCounted) ? {} : answer;
}
