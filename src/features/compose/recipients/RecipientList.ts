import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import type { RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import { type RecipientField, recipientFields } from '#model/messages/ComposeOptions';
import type { UserContact } from '#model/people/UserContact';
import { announce } from '#view/announce';
import { tellUnloaded } from '#view/onRefusal';
import { type Draft, type Recipient, withoutDuplicates } from '../draft/Draft';
import { DraftSignatures } from './DraftSignatures';
import { type Locks, locksOf } from './locks';

interface Owner {
  readonly draft: Draft;
  readonly route: RouteRecord;
  readonly screen: { focus(field: RecipientField): void };
  change(changes: Partial<Draft>): void;
}

/** More people than these are announced by their number. */
const maxNames = 5;

/** Every change to the three recipient lists of a draft. */
export class RecipientList {
  readonly signatures = new DraftSignatures();
  /** The user's contacts, followed by the phone's address book. */
  memberList: readonly UserContact[] = [];
  /** The Cc and Bcc rows are shown only when they are open. */
  readonly openFields = new Set<RecipientField>(['to']);
  private picker: { destroy(): void } | undefined;
  private isDestroyed = false;

  constructor(private readonly owner: Owner) {}

  destroy(): void {
    this.signatures.destroy();
    this.picker?.destroy();
    this.isDestroyed = true;
  }

  get locks(): Locks {
    const { isMailRestrictionEnabled: mailRestriction, isGuestUser: isGuest } = App.userPermissionsManager;
    const user = { mailRestriction, isGuest };
    return locksOf(this.owner.draft, this.owner.route, user);
  }

  /** Resolves with the contacts; the phone's address book is added whenever it arrives. */
  async loadMembers(): Promise<void> {
    const contacts = await new Promise<UserContact[]>((resolve) => vent.pub('getall:usercontacts', resolve));
    const show = (onDevice: UserContact[]) => {
      this.memberList = [...contacts, ...onDevice];
      this.owner.change({});
    };
    show([]);
    vent.pub('get:device:contacts', (onDevice) => onDevice.length > 0 && show(onDevice));
  }

  /** An address that the field has already is ignored. */
  add(field: RecipientField, recipients: readonly Recipient[]): void {
    if (recipients.length === 0) return;
    this.openFields.add(field);
    this.owner.change({ [field]: withoutDuplicates([...this.owner.draft[field], ...recipients]) });
    this.announceChange(Locale.AutoComplete.ADDED, recipients);
  }

  /** Shows a field that may be closed, and moves the focus there. */
  show(field: RecipientField): void {
    this.openFields.add(field);
    this.owner.change({});
    this.owner.screen.focus(field);
  }

  addAdministrator(): void {
    const address = Service.getData('settings', 'administratorEmailAddress');
    if (address) this.add('to', [{ address, text: address }]);
  }

  /** Removes without a question, whatever the locks. */
  remove(field: RecipientField, addresses: readonly string[]): void {
    const isRemoved = ({ address }: Recipient) => addresses.some((one) => isSameAddress(one, address));
    const removed = this.owner.draft[field].filter(isRemoved);
    this.owner.change({ [field]: this.owner.draft[field].filter((recipient) => !isRemoved(recipient)) });
    this.announceChange(Locale.AutoComplete.REMOVED, removed);
    if (field === 'to') void this.signatures.removeSigners(addresses);
  }

  /** Without a field, the first one that has the address. */
  removeAddress(address: string, field = recipientFields.find((one) => this.find(one, address))): void {
    if (field) this.remove(field, [address]);
  }

  /** The user's own removal of a bubble. A signer's labels are asked about first. */
  requestRemoval(field: RecipientField, address: string): void {
    const recipient = this.find(field, address);
    if (!recipient) return;
    const remove = () => this.remove(field, [address]);
    if (field === 'to' && App.portalPermissionsManager.isESignatureDesignEnabled)
      this.signatures.confirmRemoval(recipient, remove);
    else remove();
  }

  move(address: string, from: RecipientField, to: RecipientField): void {
    const recipient = this.find(from, address);
    if (!recipient) return;
    this.add(to, [recipient]);
    this.remove(from, [address]);
  }

  async openPicker(field: RecipientField): Promise<void> {
    if (this.locks.isPickerLocked) return;
    const code = await import('./showPicker').catch(tellUnloaded);
    if (!code || this.isDestroyed) return;
    this.picker?.destroy();
    this.picker = code.showPicker(this.memberList, this.owner.draft[field], (picked, unticked) => {
      this.remove(field, unticked);
      this.add(field, picked);
      this.owner.screen.focus(field);
    });
  }

  explainLock(): void {
    const isMail = this.owner.draft.mode === 'basic';
    const { TITLE, TEXT } = isMail ? Locale.Outlook.LOCK_CONTACT : Locale.Compose.GUEST_ADD_CONTACT_LOCKED;
    vent.pub('alert:event', { title: TITLE, text: TEXT });
  }

  /** Those with whom a compose starts are no change. */
  private announceChange(text: string, recipients: readonly Recipient[]): void {
    if (recipients.length === 0 || this.owner.draft.phase === 'starting') return;
    const names = recipients.map((one) => one.text || one.address);
    announce(fill(text, { '{names}': names.length > maxNames ? `${names.length}` : names.join(', ') }));
  }

  private find(field: RecipientField, address: string): Recipient | undefined {
    return this.owner.draft[field].find((one) => isSameAddress(one.address, address));
  }
}
