import { App } from '#app/App';
import { dateUtils } from '#base/dates/dateUtils';
import { tellRefusal } from '#view/onRefusal';
import { storeDeadline } from '#widgets/files/draft/storedFiles';
import { sessionSignal } from './request';

/** Gives a document the portal's default deadline. Resolves with it, unless the portal has none or refuses. */
export async function applyDefaultDeadline(attachmentGuid: string): Promise<string | undefined> {
  const days = App.portalPermissionsManager.defaultESignatureDeadline;
  if (typeof days !== 'number') return undefined;
  const deadline = dateUtils.getDefaultTime(days);
  const failure = await storeDeadline({ attachmentGuid, signal: sessionSignal() }, deadline);
  if (!failure) return deadline;
  tellRefusal(failure.responseStatus);
  return undefined;
}
