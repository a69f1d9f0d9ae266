import { changeCss } from '#base/html/css';
import { dropLocalAddresses } from '#base/html/dropLocalAddresses';
import { hideReferrer } from '#base/html/hideReferrer';
import { allowedTags, fragmentForFrame } from '#base/html/striptags';

const mailTags = [...allowedTags, ...'big blockquote center font main s strike tt wbr'.split(' ')];

const viewportHeight = /(?<=[\s:(,])(\d*\.\d+|\d+)[dls]?vh\b/gi;
/** The height in pixels that stands in for the viewport's, because the frame's own depends on its content. */
const nominalHeight = 600;

/** Sanitizes a mail's HTML for its frame. The nodes belong to an inert document, so nothing has been fetched yet. */
export function mailContent(html: string, tags: readonly string[] = mailTags): DocumentFragment {
  const content = fragmentForFrame(html, tags);
  dropLocalAddresses(content);
  for (const link of content.querySelectorAll('a, area')) {
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'external noopener noreferrer');
    link.removeAttribute('download');
  }
  changeCss(content, (css) =>
    css
      .replace(viewportHeight, (_, percent) => `${(percent * nominalHeight) / 100}px`)
      // whatever the referrer policy is, a request for a font names the page's origin
      .replace(/@font-face/gi, '@blocked'),
  );
  hideReferrer(content);
  return content;
}
