import { vent } from '#base/bus';
import type { DeviceContact } from '#model/people/UserContact';
import { BaseController } from '#view/BaseController';

type Callback = (contacts: DeviceContact[]) => void;
export type FindContacts = (found: Callback, failed: () => void) => void;

/** Answers "get:mobile:contacts". Without an address book, or if it cannot be read, the answer is an empty list. */
export class MobileAppController extends BaseController {
  constructor(private readonly findContacts: FindContacts = (found) => found([])) {
    super();
    vent.on('get:mobile:contacts', this.getMobileContacts, this);
  }

  private getMobileContacts(callback?: Callback): void {
    this.findContacts(
      (contacts) => callback?.(contacts.filter(({ emails }) => emails?.length)),
      () => callback?.([]),
    );
  }
}
