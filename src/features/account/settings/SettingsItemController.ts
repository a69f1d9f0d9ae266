import { html, nothing, render } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import { failedPanel } from '#view/failedPanel';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { onRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { settingsRows } from '../appData';
import { AliasManagementController } from './aliases/AliasManagementController';
import { DOZAccount, formId } from './forms/DOZAccount';
import { InlineViewForm } from './forms/InlineViewForm';
import { ProfileForm } from './forms/ProfileForm';
import { RepliesForm } from './forms/RepliesForm';
import { SignatureForm } from './forms/SignatureForm';
import { ToolsForm } from './forms/ToolsForm';
import { OnlineHelp } from './help/OnlineHelp';
import { NotificationMatrix } from './notifications/NotificationMatrix';
import { PasswordManagement } from './password/PasswordManagement';
import './SettingsView.css';

const pages = {
  profile: ProfileForm,
  password: PasswordManagement,
  notifications: NotificationMatrix,
  aliases: AliasManagementController,
  replies: RepliesForm,
  signature: SignatureForm,
  help: OnlineHelp,
  tools: ToolsForm,
  email: InlineViewForm,
};

type PageId = keyof typeof pages | 'esignature';

const isPageId = (guid: string): guid is PageId => guid === 'esignature' || Object.hasOwn(pages, guid);

function headingOf(id: PageId): string {
  if (id === 'tools') return Locale.Account.TOOL_OPTIONS;
  if (id === 'email') return Locale.Account.SECURE_EMAIL_OPTIONS;
  return settingsRows().find(({ guid }) => guid === id)?.name ?? '';
}

/** One page of the settings: a toolbar with its heading and Save button, and the page below it. */
export class SettingsItemController extends Presenter<ItemOptions> {
  private readonly id: PageId | undefined;
  private readonly isInPopup = this.root.closest('dialog') !== null;
  private page: ItemScreen | undefined;

  constructor(root: HTMLElement, options: ItemOptions) {
    const guid = options.route.guid ?? '';
    const id = isPageId(guid) ? guid : undefined;
    super(root, { ...options, className: `SettingsView ${id ?? ''}` });
    this.id = id;
    if (!this.isInPopup) vent.on('view:trackleaf:init:view:after', () => vent.pub('trackleaf:hide:view'), this);
    this.mount();
  }

  protected override onMount(): void {
    const container = this.root.querySelector<HTMLElement>('.settings-submodule')!;
    // deferred, because the shell is still opening this screen
    if (!this.id) queueMicrotask(() => vent.pub('app:clean:route'));
    else if (this.id === 'esignature') void this.showSignaturePage(container);
    else this.showPage(this.id, container);
  }

  private showPage(id: keyof typeof pages, container: HTMLElement): void {
    const page = new pages[id](container);
    this.page = page;
    if (page instanceof DOZAccount) page.onSavingChange = () => this.update();
    if (!page.isMounted) page.mount();
    this.update();
    vent.on(
      'api:get:user:settings:complete',
      (answer) => answer.responseStatus && onRefusal(answer, () => ServiceUser.getUserSettings(), { offlineBar: true }),
      this,
    );
  }

  private async showSignaturePage(container: HTMLElement): Promise<void> {
    const SignaturePage = await App.loadSignaturePage().catch(console.error);
    if (!this.isMounted) return;
    if (SignaturePage) this.page = new SignaturePage(container, { ...this.options, className: '' });
    else
      render(
        failedPanel(() => this.showSignaturePage(container)),
        container,
      );
  }

  override destroy(done?: () => void): void {
    const { page } = this;
    this.page = undefined;
    if (page) page.destroy(() => super.destroy(done));
    else super.destroy(done);
  }

  protected template() {
    return html`
      ${this.id && !this.isInPopup ? this.toolbar(headingOf(this.id)) : nothing}
      <div class="settings-submodule"></div>`;
  }

  private toolbar(heading: string) {
    const { page } = this;
    // `disabled` would take the focus away from the button
    const saveButton = ({ isSaving }: { isSaving: boolean }) => html`
      <button class="btn btn-primary icon-save ${isSaving ? 'disabled' : ''}" form=${formId} aria-disabled=${isSaving}>
        ${Locale.Account.SAVE_SETTINGS}
      </button>`;
    return html`
      <div class="toolbar" rel=${heading}>
        <h1 class="settings-heading">${heading}</h1>
        ${page instanceof DOZAccount ? saveButton(page) : nothing}
      </div>`;
  }
}
