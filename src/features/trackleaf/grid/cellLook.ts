import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { Cell, CellKind, CellMark } from './Grid';

const columnLooks = {
  reviewed: { icon: 'icon-mail', name: 'MessageReviewed' },
  retrieved: { icon: 'icon-eye', name: 'MessageReceived' },
  replied: { icon: 'icon-reply', name: 'MessageReplied' },
  forward: { icon: 'icon-forward', name: 'MessageForwarded' },
  printed: { icon: 'icon-print', name: 'MessagePrinted' },
  deleted: { icon: 'icon-trash-bin', name: 'MessageDeleted' },
  reminded: { icon: 'icon-calendar', name: 'ReminderSent' },
  previewed: { icon: 'icon-eye', name: 'AttachmentPreviewed' },
  downloaded: { icon: 'icon-download', name: 'AttachmentDownloaded' },
  esigned: { icon: 'icon-ribbon-b', name: 'AttachmentEsigned' },
  shared: { icon: 'icon-forward', name: 'AttachmentShared' },
} as const;

const markIcons: Record<CellMark, string> = {
  active: '',
  declined: 'icon-decline',
  disable: 'icon-freeze',
  disabled: 'icon-minus-alt',
  recall: 'icon-recall',
  noShareTracking: 'icon-hidden',
  'password-locked': 'icon-lock',
  'message-expired': 'icon-expired',
  'message-shredded': 'icon-decline',
  'secure-email-disabled': 'icon-hidden',
};

export const columnIcon = (kind: CellKind): string => columnLooks[kind].icon;

export const columnName = (kind: CellKind): string => Locale.TimelineTracking[columnLooks[kind].name];

export const cellClass = ({ kind, marks }: Cell): string =>
  `tl-statusbox tl-statusbox-${kind} ${marks.join(' ')} ${marks[0] ? markIcons[marks[0]] : ''}`;

/** A cell's state in words: "Retrieved: 9:44AM". */
export const cellWords = (cell: Cell): string => `${columnName(cell.kind)}: ${stateWords(cell)}`;

function stateWords({ kind, marks: [mark], date }: Cell): string {
  const texts = Locale.Trackleaf;
  switch (mark) {
    case undefined:
      return texts.NOT_YET;
    case 'active':
      return date ? dateUtils.getShortDate(date) : texts.DONE;
    case 'declined':
      return Locale.Tracking.DECLINED;
    case 'disable':
      return kind === 'replied' ? texts.REPLY_FREEZE : texts.FORWARD_FREEZE;
    case 'recall':
      return texts.RECALLED;
    case 'noShareTracking':
      return texts.NOT_SHARED;
    case 'password-locked':
      return texts.LOCKED;
    case 'message-expired':
      return texts.EXPIRED;
    case 'message-shredded':
      return texts.SHREDDED;
    default:
      return Locale.Common.NOT_AVAILABLE;
  }
}
