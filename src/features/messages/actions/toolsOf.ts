import { App } from '#app/App';
import { isInMessageFolder } from '#app/routing/currentRoute';
import { ModuleNames } from '#app/routing/route';
import { isServiceEnabled, type MessageService } from '#model/messages/messageRules';
import type { OpenMessage } from '../reading/OpenMessage';
import type { Reading } from '../reading/readingOf';

/** A button's state: "off" until the message has loaded, "refused" if a click only shows why it is not allowed. */
export type Look = 'off' | 'refused' | 'on';

/** The state of each button in a message's toolbars. Undefined omits the button. */
export interface Tools {
  reply: Look | undefined;
  replyAll: Look | undefined;
  forward: Look | undefined;
  print: Look;
  recall: Look | undefined;
  move: Look | undefined;
  delete: Look | undefined;
  /** Whether the message's tracking sheet exists. */
  hasSheet: boolean;
  /** Whether the portal has advanced tracking enabled. */
  hasTracking: boolean;
}

export function toolsOf({ record, reading, head, isOwn, ownsConversation }: OpenMessage): Tools {
  const look = (action?: keyof Reading['refusals'], name?: MessageService): Look => {
    if (!record) return 'off';
    const isRefused = action && reading?.refusals[action];
    return isRefused || (name && !isServiceEnabled(name)) ? 'refused' : 'on';
  };
  const isDraft = head.status === 'Draft';
  const canAnswer = !(isDraft && isInMessageFolder('Trash'));
  const { isLabelsEnabled, isAdvancedTrackingEnabled } = App.portalPermissionsManager;
  return {
    reply: canAnswer ? look('reply', 'replyMessage') : undefined,
    replyAll: canAnswer ? look('reply', 'replyAllMessage') : undefined,
    forward: canAnswer ? look('forward', 'forwardMessage') : undefined,
    print: look('print'),
    recall: (isOwn && !isDraft) || ownsConversation ? look('recall', 'messageRecall') : undefined,
    // messages can only be moved between labels, by way of their row, which the Timeline does not have
    move:
      isLabelsEnabled &&
      App.Globals.route?.module !== ModuleNames.Timeline &&
      !isInMessageFolder('Inbox', 'Sent', 'Draft', 'Archive', 'Trash')
        ? look()
        : undefined,
    delete: isOwn || !isInMessageFolder('Trash') ? look(undefined, 'deleteMessage') : undefined,
    hasSheet: Boolean(App.Globals.trackleafContainer?.firstElementChild),
    hasTracking: isAdvancedTrackingEnabled,
  };
}
