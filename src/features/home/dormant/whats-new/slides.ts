/*
 * Builds the list of slides that the carousel shows, choosing them by mailbox kind, permissions
 * and language. `slidesFor` is the entry point; the helpers below it turn locale texts, an icon
 * and an optional button or link into a `Slide`. Buttons do not touch the carousel directly but
 * publish an event or set a route. The contents are built once per call, so a later change of
 * permissions or language does not alter slides already made.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { webAddress } from '#base/webAddress';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { universalAccess } from '#model/apps/appRows';
import { markup } from '#view/markup';

declare module '#base/bus' {
  interface AppEvents {
    /** Asks the screen that shows the carousel to close or toggle it. No subscriber: no screen shows it at present. */
    'glowhall:whatsnew:toggle': [isClosed: boolean];
  }
}

/**
 * `name` serves as part of the element's id and, with spaces for underscores, as its heading, so
 * it must be unique within the list.
 */
export interface Slide {
  name: string;
  content: TemplateResult;
  isImage?: boolean;
}

interface SlideTexts {
  headerText: string;
  desc: string;
}

const pictures = ['file', 'file_expanded', 'message', 'message_expanded', 'navigation'];
/**
 * The keys are matched with the user's `ssoType`; another kind of mailbox needs an entry here to
 * get the button on its slide.
 */
const mailboxes = { google: ModuleNames.Google, microsoft: ModuleNames.Outlook };

/** The slides for this user, in display order. */
export function slidesFor(isPartnerMailbox: boolean): Slide[] {
  const texts = Locale.WhatsNew.Slides;
  // A partner mailbox gets this single slide, whatever the permissions and language.
  if (isPartnerMailbox) return [slide('Move_Office', 'app-office365', texts.Move_Office)];
  // For slides whose button leads to a page of the help site. `more` follows the link, and when
  // omitted it renders as empty.
  const linked = (name: string, icon: string, own: SlideTexts & { buttonText: string }, page: string, more?: unknown) =>
    slide(name, icon, own, html`${link(sitePage(page), own.buttonText)} ${more}`);
  const { Chrome_Extension: extension, Outlook_AddIn: addIn } = texts;
  const storePage = universalAccess()?.chromeExtension?.downloadLink;
  const toggle = () => vent.pub('glowhall:whatsnew:toggle', false);
  const homeButton = html`<button class="button glowhall btn btn-primary" @click=${toggle}>${texts.Glowhall.buttonText}</button>`;
  const install = html`<a class="button btn btn-normal" href="#a/a/v/outlook/">${addIn.installNow}</a>`;
  // Only the exact code 'en' counts, in upper or lower case, so a regional code such as 'en-GB'
  // gets no pictures.
  const isEnglish = App.getPref().userLanguage?.toLowerCase() === 'en';
  // The length ranges from 10, for a guest without the mailbox slide or pictures, to 17 with
  // everything included. Callers therefore must not rely on a fixed index.
  return [
    ...(App.portalPermissionsManager.isResourceEnabled ? [mailboxSlide()] : []),
    slide('SSO_Registration', 'lock', texts.SSO_Registration, footnote(texts.SSO_Registration.footerText)),
    slide('Glowhall', 'trackleaf', texts.Glowhall, homeButton),
    ...(App.userPermissionsManager.isGuestUser ? [] : [linked('Invite', 'user', texts.Invite, 'videos/invite-users/')]),
    slide('Verified_Inbox', 'email-read', texts.Verified_Inbox),
    linked('Recall', 'recall', texts.Recall, 'videos/set-policies/'),
    linked('ESignatures', 'ribbon-b', texts.ESignatures, 'videos/e-signatures-approvals/'),
    linked('Share_Large_Files', 'lock-note', texts.Share_Large_Files, 'videos/large-files/'),
    linked('Mobile_Ready', 'mobile', texts.Mobile_Ready, 'videos/mobile-apps/', texts.Mobile_Ready.andMore),
    slide('Chrome_Extension', 'app-googlechrome', extension, link(storePage, extension.buttonText)),
    linked('Outlook_Add_In', 'app-outlook', addIn, 'videos/install-outlook/', install),
    linked('Campaigns', 'campaign', texts.Campaigns, 'contact-us/'),
    ...(isEnglish ? pictures.map(pictureSlide) : []),
  ];
}

const slide = (name: string, icon: string, { headerText, desc }: SlideTexts, more?: TemplateResult): Slide => ({
  name,
  content: html`
    <span class="slide-icon icon-${icon}"></span>
    <h4>${markup(fillHtml(headerText))}</h4>
    <p>${markup(fillHtml(desc))}</p>
    ${more}`,
});

/**
 * The time in the query gives each newly built slide a fresh image address, so the browser does
 * not reuse a cached picture. Rendering again keeps the address, because the content is already
 * built.
 */
const pictureSlide = (name: string): Slide => ({
  name,
  isImage: true,
  content: html`<img src="/images/glowhall/whatsnew/en/whatsnew_${name}.png?cb=${Date.now()}" alt="">`,
});

function mailboxSlide(): Slide {
  const texts = Locale.WhatsNew.Slides.Outlook_Gmail;
  const module = lookUp(mailboxes, App.getPref().ssoType ?? '');
  // Publishes the request to close before changing the route.
  const open = () => {
    vent.pub('glowhall:whatsnew:toggle', true);
    App.setRoute({ module });
  };
  // A user whose `ssoType` has no entry in `mailboxes` reads an explanation in place of the
  // button.
  const offer = module
    ? html`<button class="button outlook-gmail-card btn btn-primary" @click=${open}>${texts.buttonText}</button>`
    : html`<p>${texts.non_outlook_gmail}</p>`;
  return slide('Outlook_Gmail', 'secure-email', texts, html`${offer} ${footnote(texts.footerText)}`);
}

const footnote = (text: string) => html`<small>${markup(fillHtml(text))}</small>`;

/**
 * When `webAddress` yields null or undefined, `nothing` drops the `href` attribute altogether,
 * leaving the text without a target.
 */
const link = (address: string | undefined, text: string) =>
  html`<a class="button btn btn-primary" href=${webAddress(address) ?? nothing} target="_blank" rel="noopener external">${text}</a>`;

function sitePage(page: string): string | undefined {
  const site = setting('HELP_URL');
  // Strips one trailing slash, so the setting may end with a slash or not and the path still has a
  // single one. A missing setting is returned as it is, not joined into a path that starts with
  // 'undefined'.
  return site && `${site.replace(/\/$/, '')}/${page}`;
}
