import { findPerson } from '../accounts/people.ts';
import { qrCode } from '../bytes/qrCode.ts';
import type { QrStamp, Signature } from '../bytes/stampPdf.ts';
import type { Call } from '../routes.ts';
import { asPdf, type Content, rememberVersion } from '../vault/content.ts';
import { type StoredFile, undashed } from '../vault/Vault.ts';
import { picturesOf } from './signature.ts';

/** A QR code whose link opens the file. */
export const qrCodeOf = ({ origin, portal }: Call, { guid, type }: StoredFile): Buffer =>
  qrCode(`${origin}/${portal.code}/#${type === 'ESignature' ? 'd' : 'f'}/_/v/${undashed(guid)}`);

/** The stored position is that of page 1. Every page gets the code in the same corner of its own. */
function qrStampOf(call: Call, file: StoredFile): QrStamp | undefined {
  const { isSent, qrCodeXPosition: x, qrCodeYPosition: y } = file;
  if (!isSent || typeof x !== 'number' || typeof y !== 'number') return undefined;
  return { picture: qrCodeOf(call, file), isLeft: x === 0, isBottom: y <= 20 };
}

function signaturesOf({ world }: Call, { signers }: StoredFile): Signature[] {
  return signers.flatMap(({ emailAddress, signedDate: date, placeholders, pictures }) => {
    if (!date) return [];
    const { firstName = '', lastName = '' } = findPerson(world, emailAddress) ?? {};
    return { emailAddress, date, placeholders, pictures: pictures ?? picturesOf({ firstName, lastName }) };
  });
}

/** A document for signature as a PDF, with its QR code and the signatures so far. The search by hash then finds it. */
export async function signedDocument(call: Call, file: StoredFile): Promise<Content> {
  const content = await asPdf(file);
  const signatures = signaturesOf(call, file);
  const qr = qrStampOf(call, file);
  if (signatures.length || qr) {
    // Imported on first use, because loading the PDF library would delay `npm start`.
    const { stampPdf } = await import('../bytes/stampPdf.ts');
    // A PDF that can't be opened is sent as it is.
    content.data = await stampPdf(content.data, signatures, qr).catch(() => content.data);
  }
  rememberVersion(file, content.data);
  return content;
}
