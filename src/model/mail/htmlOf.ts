import { escapeHtml } from '#base/html/markup';
import type { MailBody } from './BasicMail';

/** A mail's text as HTML. That of an HTML mail stays as it is, and untrusted. */
export const htmlOf = ({ content, isHtml }: MailBody): string =>
  isHtml ? content : escapeHtml(content).replace(/\r\n|\r|\n/g, '<br/>');
