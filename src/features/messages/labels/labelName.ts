import { Folders, ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import type { LabelRecord } from '#service/messages/ServiceLabel';

type Named = Pick<LabelRecord, 'name'>;

/** Whether this label takes the place of the inbox. Some names come with blanks at their end. */
export const isInbox = ({ name }: Named): boolean => name.trim() === Folders[ModuleNames.Messages]?.default.trim();

/** What the user reads for a label. */
export const labelName = (label: Named): string => (isInbox(label) ? Locale.View.SYSTEM_INBOX : label.name.trim());
