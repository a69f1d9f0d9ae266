import type { BasicMail } from '#model/mail/BasicMail';
import { tellUnloaded } from '#view/onRefusal';
import { drawLoaded } from '../itemLoad';
import type { Sheet, ShownMail } from '../Sheet';

/** Shows an unencrypted mail of a connected mailbox, which few users have. The pane's code loads with the first one. */
export async function showMail(sheet: Sheet, mail: BasicMail): Promise<void> {
  const shown: ShownMail = { kind: 'basic', mail };
  sheet.show(shown, { isLoading: true });
  const code = await import('./basicPane').catch((error) => tellUnloaded(error, { offlineBar: true }));
  shown.pane = code?.basicPane;
  drawLoaded(sheet, shown);
}
