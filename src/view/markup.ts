import type { DirectiveResult } from 'lit-html/directive.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import type { Html } from '#base/html/markup';

/** The only way to put raw HTML into a template. Get an `Html` value from `fillHtml` or the sanitizer. */
export const markup = (html: Html): DirectiveResult => unsafeHTML(html);
