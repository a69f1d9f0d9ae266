import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { checkDocuements, readDocumentLink, splitAtLinks } from '#model/mail/serviceLinks';
import { isOwnCode } from '../mail/mailRow';
import { ownPortal } from '../mail/storedRows';

/**
 * Serves the links to documents in the mail that `frame` is loading, also where its text has only the address. One of the
 * user's portal opens beside the list, any other link in a new window.
 */
export function serveDocumentLinks(frame: HTMLIFrameElement): void {
  frame.addEventListener('load', () => {
    const page = frame.contentDocument!;
    addLinks(page);
    // in the capture phase, before the phone app hands the link to the system's browser
    page.addEventListener('click', openDocument, true);
  });
}

function addLinks(page: Document): void {
  const toLink = (href: string) => {
    const link = Object.assign(page.createElement('a'), { href, textContent: href });
    return Object.assign(link, { target: '_blank', rel: 'external noopener noreferrer' });
  };
  const walker = page.createTreeWalker(page.body, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (!checkDocuements(text.data) || text.parentElement?.closest('a, style')) continue;
    text.replaceWith(...splitAtLinks(text.data).map((part) => (readDocumentLink(part) ? toLink(part) : part)));
  }
}

function openDocument(event: MouseEvent): void {
  const link = (event.target as Element).closest<HTMLAnchorElement>(':is(a, area)[href]');
  const document = link && readDocumentLink(link.href);
  if (!document || !isOwnCode(document.portalCode, ownPortal())) return;
  if (event.ctrlKey || event.metaKey || event.shiftKey) return;
  event.preventDefault();
  event.stopPropagation();
  App.setRoute({ action: ModuleAction.ViewDocument, guid: document.guid, subAction: null });
}
