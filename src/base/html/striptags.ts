import DOMPurify, { type UponSanitizeAttributeHookEvent } from 'dompurify';
import type { Html } from './markup';

/** Elements allowed in untrusted HTML. Other elements are replaced by their content. */
export const allowedTags: readonly string[] = (
  'a abbr address area article audio b br caption cite code col colgroup data dd del dfn div dl dt em figcaption ' +
  'figure footer h1 h2 h3 h4 h5 h6 header hgroup hr i img ins kbd li map mark nav ol p pre q samp section small span ' +
  'strong sub sup table tbody td tfoot th thead time tr u ul var video style'
).split(' ');

const addressAttribute = /^(action|background|cite|formaction|href|longdesc|ping|poster|src|srcset|xlink:href)$/;

/**
 * Sanitizes untrusted HTML: removes scripts and all elements but `tags`. Style elements and harmless ids and names are
 * kept, so render the result in a shadow root.
 */
export function striptags(html: string | undefined, tags = allowedTags): Html {
  return clean(html, { ALLOWED_TAGS: [...tags], FORBID_CONTENTS: [] });
}

/**
 * Sanitizes HTML for the main document. Also removes `id` and `name` (DOM clobbering) and style elements, which would
 * affect the whole page.
 */
export function striptagsForPage(html: string | undefined, tags = allowedTags): Html {
  return clean(html, rulesForPage(tags));
}

/** Like `striptagsForPage`, but returns nodes, and drops the text of scripts and titles as well. */
export function fragmentForPage(html: string, tags = allowedTags): DocumentFragment {
  const fragment = DOMPurify.sanitize(`_${html}`, {
    ...commonRules,
    ...rulesForPage(tags),
    FORBID_CONTENTS: ['style', 'script', 'title'],
    RETURN_DOM_FRAGMENT: true,
  })!;
  // The leading text is explained in `clean`.
  if (fragment.firstChild instanceof Text) fragment.firstChild.deleteData(0, 1);
  fragment.normalize();
  return fragment;
}

const commonRules = {
  ADD_ATTR: (name: string) => !name.startsWith('on'),
  // URLs are checked by the hook below.
  ALLOWED_URI_REGEXP: /^/,
};

const rulesForPage = (tags: readonly string[]) => ({
  ALLOWED_TAGS: tags.filter((tag) => tag !== 'style'),
  FORBID_CONTENTS: ['style'],
  FORBID_ATTR: ['id', 'name'],
});

function clean(html = '', lists: { ALLOWED_TAGS: string[]; FORBID_CONTENTS: string[]; FORBID_ATTR?: string[] }): Html {
  // Hooks accumulate, so the previous call's is removed first.
  DOMPurify.removeHook('uponSanitizeAttribute', cleanAttribute);
  DOMPurify.addHook('uponSanitizeAttribute', cleanAttribute);
  // Leading text stops the parser from moving styles into <head> or replacing <body> with a frameset.
  const body = DOMPurify.sanitize(`_${html}`, { ...commonRules, ...lists, RETURN_DOM: true });
  return body!.innerHTML.slice(1) as Html;
}

function cleanAttribute(_element: Element, attribute: UponSanitizeAttributeHookEvent): void {
  const { attrName, attrValue } = attribute;
  if (attrName === 'style' && /expression/i.test(attrValue)) attribute.keepAttr = false;
  else if (addressAttribute.test(attrName) && !isHarmless(attrValue, attrName)) attribute.attrValue = '#';
  else attribute.attrValue = attrValue.replace(/[<>]/g, '');
}

/** Checks the scheme as the browser parses it, ignoring whitespace and line breaks. */
function isHarmless(address: string, attribute: string): boolean {
  let url: URL;
  try {
    url = new URL(address, document.baseURI);
  } catch {
    return true;
  }
  const { protocol, pathname } = url;
  if (protocol === 'data:') return attribute === 'src' && /^image\//i.test(pathname);
  return !['javascript:', 'jscript:', 'vbscript:'].includes(protocol);
}
