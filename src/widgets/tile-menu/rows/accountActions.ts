// The actions on invitations, calendar events and drive files of a connected account.
import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions } from '#list/rows/currentList';
import type { MenuRow } from './MenuRow';

type Reply = 'accept' | 'maybe' | 'decline';

/** A list row, or the ids that the page of an invitation has. */
export interface Invitation {
  guid?: string;
  id?: string;
  /**
   * Only the Google mailbox passes this on; the Google calendar builds its own from the id.
   */
  event?: { id: string };
}

export const acceptEventMessage = (invitation: Invitation): void => answerInvitation('accept', invitation);
export const maybeEventMessage = (invitation: Invitation): void => answerInvitation('maybe', invitation);
export const declineEventMessage = (invitation: Invitation): void => answerInvitation('decline', invitation);

/**
 * Publishes the answer for the module that is open, as the events and their payloads differ
 * between them. In any other module nothing happens.
 */
function answerInvitation(reply: Reply, invitation: Invitation): void {
  const id = invitation.guid || invitation.id || '';
  switch (App.Globals.route?.module) {
    case ModuleNames.Outlook:
      vent.pub(`outlook:${reply}:event:message`, id);
      break;
    case ModuleNames.OutlookCalendar:
      // The row changes only after an answer without an error, so a failed request leaves the list
      // as it was.
      vent.pub(`outlook:${reply}:calendar:event`, id, (answer) => {
        if (!answer.error) onEventAnswered(reply, id);
      });
      break;
    case ModuleNames.Google:
      // The spread comes last: an `id` of the invitation itself takes precedence, and the guid
      // stands in where there is none.
      vent.pub(`google:${reply}:event:message`, { id, ...invitation });
      break;
    case ModuleNames.GoogleCalendar:
      vent.pub(`google:${reply}:event:message`, { id, event: { id } });
  }
}

/**
 * Accepting updates the row, declining removes it, and "maybe" leaves it alone. The row is looked
 * up only now because the list may have changed since the click.
 */
function onEventAnswered(reply: Reply, id: string): void {
  const row = store.getState().currentList.find(id);
  if (!row) return;
  if (reply === 'accept') {
    // A copy, so that the row held in the store is not mutated.
    const accepted = { ...row, responseRequested: false };
    currentListActions.updateListItem(id, accepted);
  } else if (reply === 'decline') {
    vent.pub('refresh:module:list', false, 'calendar-decline');
    vent.pub('list:remove:items', [id]);
  }
}

export function downloadOutlookFile({ type = '', guid }: MenuRow): void {
  vent.pub('download:outlook:file', { type, guid });
}

/** Google's own document formats have no bytes to download, so they are exported. */
export function downloadGoogleFile({ type = '', guid, subject = '', mimeType }: MenuRow): void {
  // For example, "application/vnd.google-apps.document" is exported, while "application/pdf" or a
  // missing type is downloaded directly.
  if (mimeType?.includes('google')) vent.pub('download:export:google:file', { type, mimeType, guid, subject });
  else vent.pub('download:google:file', { type, guid, subject });
}
