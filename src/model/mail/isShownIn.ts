import type { MailBody } from './BasicMail';

/** Whether the text shows a file as one of its pictures. Programs also mark files as inline that it never mentions. */
export const isShownIn = ({ content, isHtml }: MailBody, type: string, contentId?: string | null): boolean =>
  isHtml && Boolean(contentId) && /^image\//i.test(type) && content.includes(`cid:${contentId}`);
