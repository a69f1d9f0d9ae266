import { Folders, ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import type { LabelRecord } from '#service/messages/ServiceLabel';

type Named = Pick<LabelRecord, 'name'>;

/** Whether this label represents the inbox. Some names have trailing spaces. */
export const isInbox = ({ name }: Named): boolean => name.trim() === Folders[ModuleNames.Messages]?.default.trim();

/** A label's display name. */
export const labelName = (label: Named): string => (isInbox(label) ? Locale.View.SYSTEM_INBOX : label.name.trim());
