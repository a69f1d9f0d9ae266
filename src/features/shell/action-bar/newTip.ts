import type { PortalPermissions } from '#app/permissions/permissions';
import { fillHtml, type Html } from '#base/html/markup';
import { Locale, type Texts } from '#locale/Locale';
import type { NewEntry } from './newMenu';

/** The tooltip texts of a New menu entry, with optional variants for professionals and guests. */
interface TipTexts {
  headerText?: string;
  headerText_pro?: string;
  headerText_guest?: string;
  desc?: string;
  desc_pro?: string;
  desc_guest?: string;
  /** Used when the portal has disabled the feature. */
  desc_disabled?: string;
}

interface Tip {
  heading: Html;
  text: Html;
  /** Path of the tutorial video on the help site. */
  video?: string | undefined;
}

const sources: Record<NewEntry, [texts: Exclude<keyof Texts['WhatsNew']['NewButtonTips'], 'common'>, video?: string]> =
  {
    message: ['Secure_Message', '/videos/set-policies/'],
    invitation: ['Invite_New_User', '/videos/invite-users/'],
    file: ['Share_Secure_Files', '/videos/large-files/'],
    document: ['Document_For_Approval', '/videos/e-signatures-approvals/'],
    scan: ['Scan_Qr_Code'],
    audit: ['Audit_Document'],
    campaign: ['Bulk_Campaign'],
    apps: ['Install_Apps'],
  };

type Portal = Pick<
  PortalPermissions,
  | 'isHashValidationEnabled'
  | 'isSecureLargeFilesEnabled'
  | 'maxMessageFileSizeLimitBytes'
  | 'maxMessageFileSizeBytesDisplay'
  | 'maxMessageFileSizeLimitBytesDisplay'
>;

export function newTip(entry: NewEntry, isGuest: boolean, portal: Portal): Tip {
  const [name, video] = sources[entry];
  const texts: TipTexts = Locale.WhatsNew.NewButtonTips[name];
  const isOff = entry === 'audit' && !portal.isHashValidationEnabled;
  const heading = (isGuest ? texts.headerText_guest : texts.headerText_pro) ?? texts.headerText;
  const text = (isOff && texts.desc_disabled) || ((isGuest ? texts.desc_guest : texts.desc_pro) ?? texts.desc);
  return {
    heading: entry === 'file' ? sizeHeading(portal) : withBreaks(heading),
    text: withBreaks(text),
    video,
  };
}

/** Some translations contain the invalid tag `</br>`, which would be dropped when rendered. */
const withBreaks = (text = '') => fillHtml(text.replaceAll('</br>', '<br>'));

/** The heading with the maximum file size. Also shows the lower limit if large files are disabled. */
function sizeHeading(portal: Portal): Html {
  const { headerText, headerTextLimited } = Locale.WhatsNew.NewButtonTips.Share_Secure_Files;
  const max = portal.maxMessageFileSizeBytesDisplay;
  if (portal.isSecureLargeFilesEnabled || !portal.maxMessageFileSizeLimitBytes)
    return fillHtml(headerText, { '{size}': max });
  return fillHtml(headerTextLimited, { '{size}': `${portal.maxMessageFileSizeLimitBytesDisplay}`, '{limit}': max });
}
