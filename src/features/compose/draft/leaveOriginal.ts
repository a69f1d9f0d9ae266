import { vent } from '#base/bus';
import { composed } from '#base/composition';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo, selectAttachment } from '#model/files/attachmentsInfo';
import { isLinkable } from '#widgets/files/draft/draftFiles';
import type { DOZCompose } from './DOZCompose';
import type { Draft } from './Draft';
import { showInSheet } from './showInSheet';
import { withoutQuote } from './withoutQuote';

/** Milliseconds. An answer whose date comes while it is being sent would reach nobody. */
const longestSend = 60_000;

const hasOriginalEnded = ({ parentGuid, originalMessage }: Draft): boolean =>
  parentGuid !== undefined && Date.parse(originalMessage?.expiryDate ?? '') <= Date.now() + longestSend;

/**
 * Once the message that is answered or forwarded has expired, nobody could read an answer with its date, and its words and
 * files must not outlive it. Takes them out of the answer, and tells the user. Resolves with whether the answer has changed:
 * it must not be sent before the user has seen that.
 */
export async function leaveOriginal(
  compose: DOZCompose,
  tell: (title: string, text: string) => void,
): Promise<boolean> {
  const { draft } = compose;
  if (!hasOriginalEnded(draft)) return false;
  await compose.parentRead;
  await composed();
  if (compose.isClosed || !hasOriginalEnded(draft)) return true;
  if (!draft.isParentOwn) dropContent(compose);
  const { expiryDate, ...originalMessage } = draft.originalMessage!;
  compose.change({ originalMessage });
  showInSheet(compose, true);
  const { TITLE, TEXT, OWN } = Locale.Compose.ORIGINAL_EXPIRED;
  tell(TITLE, draft.isParentOwn ? OWN : TEXT);
  return true;
}

function dropContent({ draft, screen }: DOZCompose): void {
  if (!draft.quote) screen.setBody(withoutQuote(screen.getBody(), draft.quoteInBody));
  draft.quote = undefined;
  for (const { guid } of getAttachmentsInfo().current.filter((file) => isLinkable(file) && file.isSelected)) {
    selectAttachment(guid, false);
    vent.pub('do:link:attachment', { guid, isSelected: false });
  }
}
