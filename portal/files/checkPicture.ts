import { embedPicture } from '../bytes/pdf.ts';
import { Refusal } from '../routes.ts';

const limits = { width: 700, height: 200, bytes: 150 * 1024 };

/** Decodes the picture with the library that draws it into signed documents. Undefined if it is no PNG or JPEG. */
async function sizeOf(picture: Buffer): Promise<{ width: number; height: number } | undefined> {
  const { PDFDocument } = await import('@cantoo/pdf-lib');
  return embedPicture(await PDFDocument.create(), picture).catch(() => undefined);
}

/** Throws unless the picture may be stored as a user's signature or initials. */
export async function checkPicture(picture: Buffer): Promise<void> {
  const size = picture.length <= limits.bytes && (await sizeOf(picture));
  if (!size || size.width > limits.width || size.height > limits.height)
    throw new Refusal('800', 'The picture must be a PNG or JPEG of at most 700 × 200 pixels and 150 KB.');
}
