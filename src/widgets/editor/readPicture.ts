import { arrayBufferToBase64 } from '#base/bytes';

/**
 * Returns the data URL of a picture that only this page can load; an empty one if it is gone. Synchronous, because the text
 * can be sent, saved or closed right after the paste.
 */
export function readPicture(address: string): string {
  const request = new XMLHttpRequest();
  request.open('GET', address, false);
  // one character for each byte
  request.overrideMimeType('text/plain; charset=x-user-defined');
  try {
    request.send();
  } catch {
    return '';
  }
  const text = request.responseText;
  const bytes = new Uint8Array(text.length);
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index);
  // Firefox returns the type from above. Browsers tell the formats apart by their bytes
  const [type = 'image/png'] = /^image\/[^;]+/.exec(request.getResponseHeader('content-type') ?? '') ?? [];
  return `data:${type};base64,${arrayBufferToBase64(bytes.buffer)}`;
}
