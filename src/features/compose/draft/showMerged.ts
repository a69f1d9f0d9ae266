import { recipientFields } from '#model/messages/ComposeOptions';
import type { MessageRecord } from '#service/messages/MessageRecord';
import type { SaveMessageRequest } from '#widgets/drafts/SaveMessageRequest';
import { recipientsFrom } from '../start/prefill';
import type { DOZCompose } from './DOZCompose';
import { withRequest } from './saveRequest';
import { showInSheet } from './showInSheet';

/** Draws what an open compose has taken over from the stored draft. What is the same stays as it is, with the cursor. */
export function showMerged(compose: DOZCompose, merged: SaveMessageRequest, stored: MessageRecord): void {
  const { draft, recipients, screen } = compose;
  const here: SaveMessageRequest = JSON.parse(compose.state);
  const record = withRequest(stored, merged);
  for (const field of recipientFields) {
    if (`${merged.recipients[field]}` === `${here.recipients[field]}`) continue;
    if (record[field].length > 0) recipients.openFields.add(field);
    draft[field] = recipientsFrom(record[field]);
  }
  draft.subject = merged.subject;
  if (merged.body !== here.body) {
    // as in a draft that is opened again, the quoted thread is a part of the text
    draft.quoteInBody = draft.quote ?? draft.quoteInBody;
    draft.quote = undefined;
    screen.setBody(merged.body);
  }
  // an answer keeps what it has inherited, except that its date goes once the original has expired
  const { expiryDate } = merged.options;
  const isSame = draft.parentGuid
    ? expiryDate === here.options.expiryDate
    : JSON.stringify(merged.options) === JSON.stringify(here.options);
  if (!isSame) {
    draft.originalMessage = draft.parentGuid ? { ...draft.originalMessage!, expiryDate } : record;
    showInSheet(compose, true);
  }
  compose.change({});
}
