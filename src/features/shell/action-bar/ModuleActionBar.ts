import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { isGuest } from '#app/permissions/userLevel';
import type { ModuleLetter } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { connectedAccounts } from '../accounts/connectedAccounts';
import { type BarControl, barControls } from './barControls';
import './ModuleActionBar.css';
import { NewButtonTips, placeTip } from './NewButtonTips';
import { type NewEntry, newEntries, newMenu } from './newMenu';

export type Control = BarControl | 'group' | 'clear search';

interface BarOptions extends PresenterOptions {
  onNew(entry: NewEntry): void;
  onControl(control: Control, event: Event): void;
  onTyped(): void;
  onSearchKey(event: KeyboardEvent): void;
}

/** The bar's own state. Everything else is derived from the route and the permissions. */
interface BarState {
  areAllTicked: boolean;
  /** Whether the current list supports grouping. */
  canGroup: boolean;
  isGrouped: boolean;
  /** The label list is shown instead of the item list. */
  areLabelsShown: boolean;
  isSearchOpen: boolean;
}

/** The toolbar above a list: the New menu, the list controls and the search field. */
export class ModuleActionBar extends Presenter<BarOptions> {
  state: Readonly<BarState> = {
    areAllTicked: false,
    canGroup: false,
    isGrouped: false,
    areLabelsShown: false,
    isSearchOpen: false,
  };

  private readonly tips = new NewButtonTips(() => this.update());

  constructor(root: HTMLElement, options: BarOptions) {
    super(root, { className: 'ModuleActionBar toolbar', ...options });
    this.mount();
  }

  protected override onUpdated(): void {
    placeTip(this.root.querySelector('.new-drop-down-tips'));
  }

  protected override onDestroy(): void {
    this.tips.destroy();
  }

  set(changes: Partial<BarState>): void {
    this.state = { ...this.state, ...changes };
    this.update();
  }

  get searchField(): HTMLInputElement {
    return this.root.querySelector('input[type="search"]')!;
  }

  get searchButton(): HTMLElement | null {
    return this.root.querySelector('.search-btn');
  }

  protected template() {
    const module = App.Globals.route?.module as ModuleLetter;
    const { isLabelsEnabled } = App.portalPermissionsManager;
    const controls = barControls(module, { connected: connectedAccounts(), isLabelsEnabled });
    const { canGroup, isGrouped, areLabelsShown, isSearchOpen } = this.state;
    const { REFRESH, SEARCH } = Locale.MessageList;
    const { LABEL, GROUP_LIST, CLEAR_SEARCH, SEARCH: PLACEHOLDER } = Locale.Shell.ACTION_BAR;
    const has = (control: BarControl) => controls.includes(control);
    // The search field has a form of its own: outside of any, Firefox fills it with the user's address when a dialog asks
    // for the password.
    return html`
      ${this.newButtons()}
      ${has('labels') ? this.button('labels', 'label-button-holder icon-tags', LABEL, areLabelsShown) : nothing}
      <div class="list-controls toolbar">
        ${canGroup ? this.button('group', 'group-list only-icon icon-rows', GROUP_LIST, isGrouped) : nothing}
        ${has('select all') ? this.selectAll() : nothing}
        ${has('refresh') ? this.button('refresh', 'refresh-btn only-icon icon-refresh', REFRESH) : nothing}
        ${has('search') ? this.button('search', 'search-btn only-icon icon-search', SEARCH, isSearchOpen) : nothing}
      </div>
      <form class="search-box ${isSearchOpen ? '' : 'hide'}" role="search" @submit=${(event: Event) => event.preventDefault()}>
        <input
          type="search"
          placeholder=${PLACEHOLDER}
          aria-label=${SEARCH}
          @input=${this.options.onTyped}
          @keydown=${this.options.onSearchKey}
        >
        ${this.button('clear search', 'clear-btn only-icon icon-close', CLEAR_SEARCH)}
      </form>`;
  }

  private newButtons(): TemplateResult {
    const user = ServiceUser.Data.settings;
    const mayInvite = user?.userGroup?.type !== undefined && !isGuest(user);
    const entries = newMenu(App.ProductType, mayInvite, App.portalPermissionsManager);
    // a console administrator has no portal account to send from
    const isOff = App.isACXLogin === true;
    const label = Locale.MessageList.NEW_SECURE_MESSAGE;
    return html`
      <div class="overflow-btn new-newbutton hide-phone">
        <button class="btn btn-primary icon-plus ${isOff ? 'disabled' : ''}" ?disabled=${isOff} aria-expanded="false">${label}</button>
        <ul class="dropdown">${[...entries].map(([entry, isOn]) => this.newEntry(entry, isOn))}</ul>
      </div>
      <button
        class="compose-button-holder show-phone btn btn-text icon-plus"
        ?disabled=${isOff}
        @click=${() => this.options.onNew('message')}
      >${label}</button>`;
  }

  private newEntry(entry: NewEntry, isOn: boolean): TemplateResult {
    const { text, className } = newEntries[entry];
    const onClick = () => {
      this.tips.fade();
      this.options.onNew(entry);
    };
    const onPointer = ({ pointerType }: PointerEvent) => pointerType === 'mouse' && this.tips.show(entry);
    const onFocus = ({ target }: Event) => (target as Element).matches(':focus-visible') && this.tips.show(entry);
    const hide = () => this.tips.hideSoon();
    return html`
      <li @pointerenter=${onPointer} @pointerleave=${hide} @focusin=${onFocus} @focusout=${hide}>
        <button
          class="${className} ${isOn ? '' : 'disabled'}"
          aria-disabled=${!isOn || nothing}
          @click=${isOn ? onClick : nothing}
        >${Locale.Message[text]}</button>
        ${this.tips.draw(entry)}
      </li>`;
  }

  private button(control: Control, className: string, label: string, isPressed?: boolean): TemplateResult {
    return html`
      <button
        type="button"
        class="${className} actionbtn ${isPressed && control !== 'group' ? 'active' : ''}"
        title=${control === 'labels' ? label : nothing}
        aria-pressed=${isPressed ?? nothing}
        @click=${(event: Event) => this.options.onControl(control, event)}
      ><span>${label}</span></button>`;
  }

  private selectAll(): TemplateResult {
    return html`
      <label class="select-all actionbtn only-icon">
        <input
          class="checkbox"
          type="checkbox"
          .checked=${this.state.areAllTicked}
          @click=${(event: Event) => this.options.onControl('select all', event)}
        >
        <span>${Locale.MessageList.SELECT_ALL}</span>
      </label>`;
  }
}
