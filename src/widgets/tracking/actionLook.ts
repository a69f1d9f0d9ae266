import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import type { TrackedItem } from '#model/tracking/timelineRows';

export interface ActionLook {
  icon: string;
  explanation?: string;
}

/** The icon and tooltip of a row class. Undefined if that kind of item has no icon for it. */
export function actionLook(kind: TrackedItem['kind'], trackingClass: string): ActionLook | undefined {
  const looks = { message: messageLooks, file: fileLooks, document: documentLooks }[kind]();
  return lookUp(looks, trackingClass);
}

function messageLooks(): Record<string, ActionLook> {
  const texts = Locale.Trackleaf.Tooltips.TRACKING;
  return {
    reviewed: { icon: 'icon-mail', explanation: texts.REVIEWED.TITLE },
    received: { icon: 'icon-eye', explanation: texts.RETRIEVED.TITLE },
    replied: { icon: 'icon-reply', explanation: texts.REPLIED.TITLE },
    forwarded: { icon: 'icon-forward', explanation: texts.FORWARD.TITLE },
    printed: { icon: 'icon-print', explanation: texts.PRINTED.TITLE },
    deleted: { icon: 'icon-trash-bin', explanation: texts.DELETED.TITLE },
    recalled: { icon: 'icon-recall', explanation: texts.RECALLED.TITLE },
    archived: { icon: 'icon-archive' },
  };
}

function sharedFileLooks(group: 'FILE_TRACKING' | 'DOCUMENT_TRACKING'): Record<string, ActionLook> {
  const texts = Locale.Trackleaf.Tooltips[group];
  return {
    preview: { icon: 'icon-eye', explanation: texts.PREVIEWED.TITLE },
    downloaded: { icon: 'icon-download', explanation: texts.DOWNLOADED.TITLE },
    printed: { icon: 'icon-print', explanation: texts.PRINTED.TITLE },
    deleted: { icon: 'icon-trash-bin', explanation: texts.DELETED.TITLE },
  };
}

function fileLooks(): Record<string, ActionLook> {
  return {
    ...sharedFileLooks('FILE_TRACKING'),
    reviewed: { icon: 'icon-mail', explanation: Locale.Trackleaf.Tooltips.FILE_TRACKING.REVIEWED.TITLE },
    shared: { icon: 'icon-reply' },
  };
}

function documentLooks(): Record<string, ActionLook> {
  const texts = Locale.Trackleaf.Tooltips.DOCUMENT_TRACKING;
  return {
    ...sharedFileLooks('DOCUMENT_TRACKING'),
    esigned: { icon: 'icon-ribbon-b', explanation: texts.ESIGNED.TITLE },
    esigndeclined: { icon: 'icon-close' },
    remindersent: { icon: 'icon-calendar', explanation: texts.REMINDED.TITLE },
  };
}
