import { html, nothing } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { isEmail } from '#base/isEmail';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { ownAddress } from '#service/session/storedSession';
import { askRenewing } from '#service/transport/ask';
import type { AliasRecord } from '#service/user/account';
import { ServiceUser } from '#service/user/ServiceUser';
import { failedBanner } from '#view/failedPanel';
import { markup } from '#view/markup';
import { onRefusal, tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { askToConfirm } from '#view/windows/askToConfirm';
import { openPopup, type PopupHandle } from '#view/windows/openPopup';
import { showFeatureUnavailable } from '../featureUnavailable';
import './AliasManagementController.css';
import { promoteAlias } from './promoteAlias';

/** Lists the user's email aliases, and adds, removes and promotes them. */
export class AliasManagementController extends Presenter {
  private readonly reading = new Latest();
  private aliases: AliasRecord[] = [];
  private hasFailed = false;
  /** The alias that is being removed. The others wait until the list is up to date. */
  private removing: string | undefined;

  protected override onMount(): void {
    vent.on('servicesettings', () => this.update(), this);
    window.addEventListener('focus', this.onReturn);
    void this.load();
  }

  protected override onDestroy(): void {
    window.removeEventListener('focus', this.onReturn);
    this.reading.stop();
  }

  /** The link that confirms an alias opens on another tab. */
  private readonly onReturn = (): void => {
    if (this.aliases.some(({ status }) => status.toUpperCase() !== 'CONFIRMED')) void this.load();
  };

  private async load(): Promise<void> {
    if (!this.isMounted) return;
    const signal = this.reading.begin();
    const answer = await askRenewing<{ results?: AliasRecord[] }>(ServiceUser.getUserAlias);
    if (signal.aborted) return;
    this.hasFailed = answer.responseStatus !== undefined;
    if (answer.responseStatus) tellRefusal(answer.responseStatus, { offlineBar: true });
    else this.aliases = answer.results ?? [];
    this.update();
  }

  private get input(): HTMLInputElement {
    return this.root.querySelector('#newEmailAlias')!;
  }

  private onAdd(event: Event): void {
    event.preventDefault();
    const { CANNOT_EMPTY, INCORRECT_EMAIL } = Locale.Login.ADD_ALIAS;
    const address = this.input.value;
    if (!App.portalPermissionsManager.isEmailAliasEnabled) showFeatureUnavailable();
    else if (!isEmail(address)) vent.pub('alert:event', { title: ' ', text: address ? INCORRECT_EMAIL : CANNOT_EMPTY });
    else {
      this.input.value = '';
      this.add(address);
    }
  }

  private add(address: string): void {
    const { TITLE, DESC, CONFIRM, CANCEL } = Locale.Account.CONFIRM_ADD_EMAIL_ALIAS;
    let isSent = false;
    const question = openPopup('confirm:event', {
      title: TITLE,
      message: fillHtml(DESC, { '{emailAddress}': address }),
      confirmText: CONFIRM,
      cancelText: CANCEL,
      customClass: 'add-alias-confirm',
      closeOnConfirm: false,
      callback: (isConfirmed) => {
        if (!isConfirmed || isSent) return;
        isSent = true;
        this.sendAddition(address, question);
      },
    });
  }

  private sendAddition(address: string, question: PopupHandle): void {
    const { ACCESS_DENIED, EMAIL_EXISTS_AS_MASTER, EMAIL_EXISTS } = Locale.AliasManagemnt.ERROR;
    const notices = {
      1042: { text: EMAIL_EXISTS_AS_MASTER },
      1043: { text: ACCESS_DENIED },
      1045: { text: EMAIL_EXISTS },
    };
    ServiceUser.addUserAlias(address, (answer) => {
      question.close();
      if (answer.responseStatus) onRefusal(answer, () => this.add(address), notices);
      // also after a failure: the alias may have been added, now or earlier
      void this.load();
    });
  }

  private async remove(address: string): Promise<void> {
    const { ALIAS_REMOVED_TEXT_1: before, ALIAS_REMOVED_TEXT_2: after } = Locale.AliasManagemnt;
    if (!(await askToConfirm({ title: ' ', text: `${before}${address}${after}` }))) return;
    this.removing = address;
    this.update();
    const { responseStatus } = await askRenewing<object>((callback) => ServiceUser.removeUserAlias(address, callback));
    if (responseStatus) tellRefusal(responseStatus);
    else {
      // the button that has the focus goes with its row
      this.root.querySelector<HTMLElement>('.email-alias-list')?.focus();
      this.aliases = this.aliases.filter((alias) => alias.emailAddress !== address);
    }
    await this.load();
    this.removing = undefined;
    this.update();
  }

  // --- Rendering ---

  protected template() {
    const { ALIAS_MANAGEMENT, ALIAS_MANAGEMENT_EXPLAIN, ADD_EMAIL_ALIAS, EMAIL_ADDRESS, ALIASES } = Locale.Account;
    const isOffered = App.portalPermissionsManager.isEmailAliasEnabled;
    const own = { emailAddress: ownAddress() ?? '', status: 'MASTER' };
    return html`
      <div class="sub-module sub-module-aliases">
        <h2>${ALIAS_MANAGEMENT}</h2>
        <div class="alias-explanation">${markup(fillHtml(ALIAS_MANAGEMENT_EXPLAIN))}</div>
        <form class="add-alias-container ${isOffered ? '' : 'disabled'}" novalidate @submit=${this.onAdd}>
          <div class="field">
            <label for="newEmailAlias">${EMAIL_ADDRESS}</label>
            <input id="newEmailAlias" name="newEmailAlias" type="email" autocapitalize="none" autocomplete="off">
          </div>
          <button class="btn ${isOffered ? 'btn-primary' : 'btn-normal'}">${ADD_EMAIL_ALIAS}</button>
        </form>
        <div class="alias-list-container">
          ${this.hasFailed ? failedBanner(() => this.load()) : nothing}
          <ul class="email-alias-list" tabindex="-1" aria-label=${ALIASES}>
            ${[own, ...this.aliases].map((alias) => this.row(alias))}
          </ul>
        </div>
      </div>`;
  }

  private row({ emailAddress, status }: AliasRecord) {
    const { STATUSLEVEL, PROMOTE, REMOVE } = Locale.AliasManagemnt;
    const state = status.toUpperCase();
    const { removing } = this;
    const isRemoving = removing === emailAddress;
    const isRemovable = state === 'CONFIRMED' || state === 'PASSIVE';
    const button = (label: string, isOff: boolean, onClick: () => void) => html`
      <button class="btn btn-normal ${isOff ? 'disabled' : ''}" aria-label="${label} ${emailAddress}"
        aria-disabled=${isOff} @click=${() => isOff || onClick()}>${label}</button>`;
    return html`
      <li aria-busy=${isRemoving}>
        <p>${emailAddress} <small>${lookUp(STATUSLEVEL, state)}</small></p>
        ${state === 'CONFIRMED' ? button(PROMOTE, isRemoving, () => promoteAlias(emailAddress)) : nothing}
        ${isRemovable ? button(REMOVE, removing !== undefined, () => this.remove(emailAddress)) : nothing}
      </li>`;
  }
}
