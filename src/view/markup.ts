import type { DirectiveResult } from 'lit-html/directive.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import type { Html } from '#base/html/markup';

/** The only way for markup into a template. `fillHtml` and the sanitiser make what it takes. */
export const markup = (html: Html): DirectiveResult => unsafeHTML(html);
