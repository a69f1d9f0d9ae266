const pictureData = /(?<= src="data:[^",]*,)[^"]+/g;

/** The length and the end of a picture's data tell it from others. No picture's data begins with two digits. */
const shortened = (data: string): string =>
  data.length < 60 ? data : `${data.length}${data.slice(-40).replace(/\W/g, '')}`;

const shortenedPicture = /<[^<>]* src="data:[^",]*,(\d\d\w*)"[^<>]*>/g;

/**
 * Leaves enough of each picture to compare and merge the text, and to find the picture again in another one. The smallest
 * stay whole as far as there is room for them, in characters.
 */
export function withoutPictures(html: string, room = 0): string {
  const bySize = room > 0 ? (html.match(pictureData) ?? []).sort((one, other) => one.length - other.length) : [];
  const whole = new Set<string>();
  for (const data of bySize) {
    room -= data.length;
    if (room >= 0) whole.add(data);
  }
  return html.replace(pictureData, (data) => (whole.has(data) ? data : shortened(data)));
}

export const lacksPictures = (html: string): boolean => / src="data:[^",]*,\d\d\w*"[^<>]*>/.test(html);

/** Puts back what `withoutPictures` has left out. Pictures that none of the texts has are removed. */
export function withPicturesOf<Text extends string>(html: Text, ...texts: string[]): Text {
  if (!lacksPictures(html)) return html;
  const found = texts.flatMap((text) => text.match(pictureData) ?? []);
  const pictures = new Map(found.map((data) => [shortened(data), data]));
  return html.replace(shortenedPicture, (picture, short: string) => {
    const data = pictures.get(short) ?? short;
    return data === short ? '' : picture.replace(`,${short}"`, () => `,${data}"`);
  }) as Text;
}
