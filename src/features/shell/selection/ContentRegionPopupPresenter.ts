/*
 * Renders the bulk action menu into the region element it is given, switching between the list of
 * actions and a confirmation of what was done. Clicks on move, delete and close are published on
 * the bus; the events that report progress or completion come back the same way and pick the next
 * content through `setType`. Rendering reads the fields, so a change shows once `update` has run.
 * The menu never destroys itself: `onClose` publishes "hide:content:popup", on which
 * ContentRegionPopupController tears it down.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { currentMailbox } from '#app/routing/currentRoute';
import { ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { keepFocus } from '#view/keepFocus';
import { Presenter } from '#view/Presenter';
import { createFolder, isNameFree } from '#widgets/labels/createLabel';
import './ContentRegionPopupPresenter.css';
import type { FolderItem } from '../folders/FolderItem';
import { visibleFolders } from '../folders/folders';
import { folderToggle } from '../folders/folderToggle';
import { destinations, openBranch, targetOf } from './destinations';

/** The menu shows either the actions or the confirmation of one. */
type PopupType = 'select-check-item' | 'delete-item' | 'move-item' | 'add-item';

/** The event that deletes the selected messages, per module. */
const deletions = {
  [ModuleNames.Messages]: 'message:move:multiple:message:to:delete',
  [ModuleNames.Outlook]: 'outlook:move:multiple:message:to:delete',
  [ModuleNames.Google]: 'google:move:multiple:message:to:delete',
} as const;

/** The bulk action menu for selected messages: move, delete, and create a folder. */
export class ContentRegionPopupPresenter extends Presenter {
  /**
   * Public because the controller reads it: when the selection becomes empty, it hides the menu
   * only in the state 'select-check-item', so a confirmation stays visible.
   */
  type: PopupType = 'select-check-item';
  private count = 0;
  /**
   * A snapshot, replaced as a whole when one of the folder update events arrives.
   */
  private folders = destinations();
  private expanded: ReadonlySet<string> = new Set();
  private isMoving = false;
  private isFormOpen = false;
  /** A request to create a folder is under way. */
  private isCreating = false;
  private closing: ReturnType<typeof setTimeout> | undefined;

  constructor(root: HTMLElement) {
    super(root);
    // Lets scripts focus the region itself, which `update` needs as a fallback: the progress text
    // and the 'move-item' toast contain no button.
    root.tabIndex = -1;
    const rebuild = () => {
      this.folders = destinations();
      this.update();
    };
    const onProgress = (isMoving: boolean) => {
      this.isMoving = isMoving;
      this.update();
    };
    vent.on('list:move:checked:items:progress', onProgress, this);
    // This toast has no button, so the timer is what closes it. "list:add" below passes no
    // duration and leaves its confirmation open until it is closed.
    vent.on('list:move:checked:items:complete', () => this.setType('move-item', 2000), this);
    vent.on('list:copy:checked:items:complete', () => this.setType('add-item', 2000), this);
    vent.on('list:add:checked:items:complete', () => this.setType('add-item'), this);
    vent.on('outlook:list:folder:update', rebuild, this);
    vent.on('google:list:folder:update', rebuild, this);
    vent.on('message:list:folder:update', rebuild, this);
    this.mount();
    // the browser restores where it was scrolled to before it was hidden
    root.scrollTop = 0;
  }

  protected override onDestroy(): void {
    // A timer left running would publish "hide:content:popup" later and could close a menu opened
    // in the meantime.
    clearTimeout(this.closing);
  }

  /** Keeps the focus in the menu if rendering removes the focused button. */
  override update(): void {
    keepFocus(
      this.root,
      () => super.update(),
      () => (this.root.querySelector('button') ?? this.root).focus(),
    );
  }

  /** Shows the actions for `count` selected messages. */
  select(count: number): void {
    // Must be set before `setType`, which renders at once and reads it.
    this.count = count;
    this.setType('select-check-item');
  }

  confirmDeletion(): void {
    this.setType('delete-item');
    // the menu that had the focus has closed with the rows
    if (document.activeElement === document.body) this.root.querySelector('button')?.focus();
  }

  /** Switches the menu's content. With a `duration` in milliseconds, the menu then closes automatically. */
  private setType(type: PopupType, duration?: number): void {
    this.type = type;
    this.root.dataset.type = type;
    // Cancels the countdown of an earlier confirmation. If messages are selected 500 ms after a
    // move completes, the old timer would otherwise fire 1500 ms later, and `onClose` would then
    // clear that new selection too.
    clearTimeout(this.closing);
    if (duration) this.closing = setTimeout(() => this.onClose(), duration);
    this.update();
  }

  /**
   * Closing the list of actions gives up the selection, while closing a confirmation leaves it
   * alone. If unticking already made the controller hide the menu, the second event finds nothing
   * left to hide.
   */
  onClose(): void {
    if (this.type === 'select-check-item') vent.pub('check:all:selected', false);
    vent.pub('hide:content:popup');
  }

  // --- Creating a folder ---

  private toggleNewLabel(): void {
    this.isFormOpen = !this.isFormOpen;
    this.update();
    // The input exists only once `update` has rendered the open form. After closing the form there
    // is none, and nothing is focused.
    this.root.querySelector('input')?.focus();
  }

  private async onCreateLabelItem(event: SubmitEvent): Promise<void> {
    // Without this, the browser would submit the form itself and leave the page.
    event.preventDefault();
    const name = `${new FormData(event.target as HTMLFormElement).get('name')}`.trim();
    const names = this.folders.map((folder) => folder.name);
    if (this.isCreating || !isNameFree(name, names)) return;
    // Set before waiting, so that a second submit during the request returns early above.
    this.isCreating = true;
    const created = await createFolder(name);
    this.isCreating = false;
    // the new folder appears through the folder update event
    if (created && this.isFormOpen && this.isMounted) this.toggleNewLabel();
  }

  private delete(): void {
    // Without a route the module is '', which has no entry in `deletions`, and nothing is
    // published.
    const event = lookUp(deletions, App.Globals.route?.module ?? '');
    if (event) vent.pub(event);
  }

  // --- Rendering ---

  protected template() {
    const { MESSAGES_DELETED, MESSAGES_MOVED, LABEL_ADDED, MOVING } = Locale.Popup;
    switch (this.type) {
      case 'select-check-item':
        // Progress replaces only the actions, so no second move can be started from here
        // meanwhile. A confirmation is shown whatever `isMoving` says.
        return this.isMoving ? html`<p class="AjaxLoaderView" role="status">${MOVING}</p>` : this.choice();
      case 'move-item':
        return html`<p class="toast done icon-checkmark-circled" role="status">${MESSAGES_MOVED}</p>`;
      case 'delete-item':
        return this.done('icon-trash-bin', MESSAGES_DELETED);
      case 'add-item':
        return this.done('icon-checkmark-circled', LABEL_ADDED);
    }
  }

  private done(icon: string, text: string): TemplateResult {
    return html`
      <div class="in-place ${icon}" role="status">
        <h3>${text}</h3>
        <button class="btn btn-normal" @click=${() => this.onClose()}>${Locale.Popup.CLOSE}</button>
      </div>`;
  }

  /**
   * One message gets TITLE1 and no number; with three, it is TITLE2 and a status line starting
   * with 3. An empty folder list in a mailbox is shown as still updating, as `destinations`
   * returns none for Outlook until its folders are known.
   */
  private choice(): TemplateResult {
    const { TITLE1, TITLE2, TITLE_SELECTED, NEW_FOLDER, DELETE, MOVE_FOLDER, MOVE_LABEL, CANCEL } = Locale.Popup;
    const isMany = this.count > 1;
    const { items, expanded } = { items: this.folders, expanded: this.expanded };
    return html`
      <h3>${isMany ? TITLE2 : TITLE1}</h3>
      ${isMany ? html`<p role="status">${this.count}${TITLE_SELECTED}</p>` : nothing}
      <div class="toolbar">
        <button class="btn btn-normal icon-plus" aria-expanded=${this.isFormOpen} @click=${() => this.toggleNewLabel()}>
          ${NEW_FOLDER}
        </button>
        <button class="btn btn-normal icon-trash-bin" @click=${() => this.delete()}>${DELETE}</button>
      </div>
      ${this.isFormOpen ? this.newFolder() : nothing}
      <h4>${App.Globals.route?.module === ModuleNames.Messages ? MOVE_LABEL : MOVE_FOLDER}</h4>
      ${currentMailbox() && items.length === 0 ? html`<p role="status">${Locale.Lists.UPDATING}</p>` : nothing}
      <ul class="folders">${visibleFolders({ items, expanded }).map((folder) => this.folder(folder))}</ul>
      <button class="btn btn-text" @click=${() => this.onClose()}>${CANCEL}</button>
      <small class="keyboard-hint">${Locale.Shell.POPUP_HINT}</small>`;
  }

  /**
   * The input has no bound value, so text being typed survives a re-render, for example by a
   * folder update. `onCreateLabelItem` reads it by the field's name.
   */
  private newFolder(): TemplateResult {
    const { LABEL_PLACEHOLDER, CREATE } = Locale.Popup;
    return html`
      <form class="toolbar" @submit=${(event: SubmitEvent) => this.onCreateLabelItem(event)}>
        <input name="name" autocomplete="off" placeholder=${LABEL_PLACEHOLDER} aria-label=${LABEL_PLACEHOLDER}>
        <button class="btn btn-primary">${CREATE}</button>
      </form>`;
  }

  private folder(folder: FolderItem): TemplateResult {
    const { name, key = '', lv = 0, hasSubfolder } = folder;
    // The target is worked out on the click, not while rendering, so it uses the ids known by
    // then.
    const move = () => vent.pub('list:move:checked:items', targetOf(folder));
    const toggle = () => {
      // Yields a new set instead of changing the old one. With A open, toggling its sibling B
      // leaves just B open; toggling A's open child leaves A.
      this.expanded = openBranch(this.folders, this.expanded, folder);
      this.update();
    };
    return html`
      <li class="level-${lv}">
        <button class="icon-folder" @click=${move}>${name}</button>
        ${hasSubfolder ? folderToggle(name, this.expanded.has(key), toggle) : nothing}
      </li>`;
  }
}
