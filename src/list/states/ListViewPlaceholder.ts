import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { hasRoomForCampaigns } from '#app/permissions/permissions';
import { isProfessional } from '#app/permissions/userLevel';
import { Folders, ModuleAction, type ModuleLetter, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import type { Texts } from '#locale/Locale';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { ServiceUser } from '#service/user/ServiceUser';
import { markup } from '#view/markup';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { nothingFound } from './nothingFound';

export interface ListViewPlaceholderOptions extends PresenterOptions {
  /** The list is empty. */
  noRecordsFound?: boolean;
  /** The module is disabled for this user, so the list shows at most a few sample rows. */
  moduleDisabled?: boolean;
  /** The search keyword. */
  searchFilter?: string | false;
  /** Paragraphs that replace the module's promotional text. Rendered as plain text. */
  custom?: Array<{ text: string }> | false;
}

type Panel = [text: keyof Texts['Lists']['NO_RECORDS_FOUND'], icon: string];
const { Messages, Files, ESignatures, Campaigns, Contacts } = ModuleNames;

const emptyPanels: { [M in ModuleLetter]?: Panel } = {
  [Messages]: ['Messages', 'icon-secure-email'],
  [ModuleNames.Outlook]: ['Outlook', 'icon-app-office365'],
  [ModuleNames.OutlookCalendar]: ['OutlookCalendar', 'icon-app-office365'],
  [ModuleNames.OutlookDrive]: ['OutlookDrive', 'icon-app-office365'],
  [ModuleNames.Google]: ['Google', 'icon-gsuite'],
  [ModuleNames.GoogleDrive]: ['GoogleDrive', 'icon-gsuite'],
  [ModuleNames.GoogleCalendar]: ['GoogleCalendar', 'icon-gsuite'],
  [Files]: ['Files', 'icon-lock-note'],
  [ESignatures]: ['Documents', 'icon-ribbon-note'],
  [Campaigns]: ['Campaigns', 'icon-campaign'],
  [ModuleNames.Apps]: ['Apps', 'icon-no-apps'],
};

/** Overrides of the text and icon for disabled modules. */
const disabledPanels: { [M in ModuleLetter]?: Panel } = {
  [Messages]: ['Messages', 'icon-caution'],
  [Files]: ['FileDisabled', 'icon-lock-note'],
  [ESignatures]: ['DocumentDisabled', 'icon-ribbon-note'],
  [Campaigns]: ['CampaignsDisabled', 'icon-campaign'],
};

const sendsMessages: ModuleLetter[] = [Messages, Files, ESignatures];
/** Modules without a separate promotional text for guests. */
const sameForGuests: ModuleLetter[] = [Files, ESignatures, Campaigns];

/** The empty state of a list. Also shown below the sample rows of a disabled module. */
export class ListViewPlaceholder extends Presenter<ListViewPlaceholderOptions> {
  private readonly module = App.Globals.route?.module as ModuleLetter;
  private readonly isGoogleFolder =
    this.module === Contacts && App.Globals.route?.folder === Folders[Contacts]?.byName.Google;

  constructor(root: HTMLElement, options: ListViewPlaceholderOptions) {
    super(root, options);
    const container = root.closest('.module-list-container');
    container?.classList.toggle('no-records-found', this.isEmpty);
    this.stops.push(() => container?.classList.remove('no-records-found'));
    this.mount();
  }

  /** A disabled module shows its disabled text, never the empty text. */
  private get isEmpty(): boolean {
    return Boolean(this.options.noRecordsFound && !this.options.moduleDisabled);
  }

  private get isProUser(): boolean {
    return isProfessional(ServiceUser.Data.settings);
  }

  protected template() {
    const [text, icon] = this.panel();
    const searchFilter = this.isEmpty && this.options.searchFilter;
    const ofModule = () => html`
      <h3>${Locale.Lists.NO_RECORDS_FOUND[text]}</h3>
      ${this.paragraphs().map((paragraph) => html`<p class="promo-text">${paragraph}</p>`)}`;
    const notFound = ({ title, hint }: ReturnType<typeof nothingFound>) => html`
      <h3>${title}</h3>
      <p>${hint}</p>`;
    return html`
      <div class="in-place ${searchFilter ? 'icon-search' : icon}">
        ${searchFilter ? notFound(nothingFound(searchFilter)) : ofModule()}
        ${this.isEmpty && this.isProUser ? this.firstStep() : nothing}
        <div id="poweredByContainer"></div>
      </div>`;
  }

  private firstStep(): TemplateResult | typeof nothing {
    const { SEND_A_MESSAGE, CREATE_CAMPAIGN } = Locale.MessageList;
    const button = (label: string, onClick: () => void) =>
      html`<button class="btn ${this.options.searchFilter ? 'btn-normal' : 'btn-primary'}" @click=${onClick}>${label}</button>`;
    if (this.module === Campaigns) return button(CREATE_CAMPAIGN, () => App.setRoute({ action: ModuleAction.Compose }));
    return sendsMessages.includes(this.module)
      ? button(SEND_A_MESSAGE, () => vent.pub('click:compose:button'))
      : nothing;
  }

  private panel(): Panel {
    const ordinary: Panel = emptyPanels[this.module] ?? ['Default', 'icon-caution'];
    if (!this.options.moduleDisabled) return this.isGoogleFolder ? ['GoogleContact', 'icon-gsuite'] : ordinary;
    return this.isScreenTooSmall()
      ? ['CampaignsUnavailable', 'icon-campaign']
      : (disabledPanels[this.module] ?? ordinary);
  }

  /** Campaigns need a large screen. */
  private isScreenTooSmall(): boolean {
    const { isMobileSize } = App.platformInfo;
    return this.module === Campaigns && !hasRoomForCampaigns({ mode: App.mode, isMobileSize });
  }

  /** The module's promotional text. */
  private paragraphs(): unknown[] {
    const { custom, moduleDisabled } = this.options;
    if (custom) return custom.map(({ text }) => text);
    if (this.isGoogleFolder) return [];
    const name = Object.entries(ModuleNames).find(([, letter]) => letter === this.module)?.[0] ?? '';
    const section = lookUp(Locale.Lists.PROMO_TEXT, name) ?? {};
    const enabled = this.isProUser || sameForGuests.includes(this.module) ? 'enabled' : 'guest';
    const variant = moduleDisabled ? (this.isScreenTooSmall() ? 'unavailable' : 'disabled') : enabled;
    const texts = (lookUp(section, variant) ?? []) as Array<{ text: string }>;
    return texts.map(({ text }) => markup(fillHtml(text)));
  }
}
