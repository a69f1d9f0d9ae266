/** The signs that word processors, websites and PDF files put in place of an address's own, and for nothing else. */
const plainSigns = (text: string): string =>
  text
    .replace(/[\u2010\u2011]/g, '-')
    .replace(/[\u2018\u2019\u02bc]/g, "'")
    // ligatures and the wide letters of East Asian keyboards
    .replace(/[\ufb00-\ufb06\uff01-\uff5e]/g, (sign) => sign.normalize('NFKC'))
    // not a soft hyphen, which can stand for a real one, nor a sign that reverses what is read
    .replace(/(?![\u00ad\u202e])\p{Default_Ignorable_Code_Point}/gu, '');

/** As mail programs write it. Any sign but letters, digits and hyphens would be dropped, or read as another one. */
function asciiDomain(domain: string): string {
  const isPlain = /^[\p{L}\p{M}\p{Nd}.-]+$/u.test(domain) && domain.normalize('NFKC') === domain.normalize('NFC');
  try {
    return isPlain && /\P{ASCII}/u.test(domain) ? new URL(`http://${domain}`).hostname : domain;
  } catch {
    return domain;
  }
}

/**
 * An address as it is sent, for one that was copied from elsewhere. It only changes what has a single reading, so that no
 * text becomes somebody else's address: test the result with `isEmail`.
 */
export const plainAddress = (text: string): string => plainSigns(text).replace(/(?<=^[^@]+@)[^@]+$/, asciiDomain);
