import { render } from 'lit-html';
import type { DirectiveResult } from 'lit-html/directive.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import type { Html } from '#base/html/markup';

/** The only way to put raw HTML into a template. Get an `Html` value from `fillHtml` or the sanitizer. */
export const markup = (html: Html): DirectiveResult => unsafeHTML(html);

/** Parses markup into an inert document. Nothing that it refers to loads until the fragment is inserted. */
export function inertFragment(html: Html): DocumentFragment {
  const page = document.implementation.createHTMLDocument();
  const content = page.createDocumentFragment();
  render(markup(html), content, { creationScope: page });
  return content;
}
