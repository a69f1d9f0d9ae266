import type { MailAccount } from '#app/routing/route';
import type { throttle } from '#base/throttle';
import type { ComposeAction, ComposeOptions } from '#model/messages/ComposeOptions';
import type { OpenedRecord } from '#model/messages/OpenedRecord';
import type { SwitchName } from './composeOptions';
import type { SecureMode } from './SecureMode';

/** The message being written. */
export interface SheetDraft {
  /** An answer is a "composeMessage": it inherits its parent's options, which can't be changed. */
  kind: 'compose' | 'composeMessage';
  /** Undefined until the service has created the message, and for the draft of a connected mailbox. */
  guid?: string | undefined;
  action: ComposeAction;
  /** The only place of the security options: the switches draw it, and it is what gets saved and sent. */
  options: ComposeOptions;
  /** The user has changed the options, so a record that arrives later must not replace them. */
  isSwitched?: boolean;
  /** A refused switch, which looks on for a moment. */
  flashing?: SwitchName | 'esignsReminder' | undefined;
  /** The message that is answered or forwarded, or the reopened draft. */
  parent?: OpenedRecord | undefined;
  /** When the draft was created, as ISO text. */
  date: string;
  mailbox?: MailAccount | undefined;
  mode: SecureMode;
  /** The latest tick of each parent's file whose link or unlink is under way. */
  links: Map<string, boolean>;
  /** Sends the requests for them a few at a time. */
  linkInTurn: ReturnType<typeof throttle>;
}
