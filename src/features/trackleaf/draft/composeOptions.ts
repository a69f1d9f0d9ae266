import { dateUtils } from '#base/dates/dateUtils';
import { type ComposeOptions, uncapitalized } from '#model/messages/ComposeOptions';
import type { MessageOptions } from '#service/messages/MessageRecord';
import type { Viewer } from '../viewer';

export type SwitchName =
  'replyFreeze' | 'forwardFreeze' | 'confidential' | 'fyeo' | 'messageExpiry' | 'tracking' | 'sharedTracking';

/** Who writes, and what. */
export interface Author extends Pick<Viewer, 'isGuest' | 'permissions'> {
  isCampaign: boolean;
}

/** Why a click did not turn a switch: the user is a guest, the portal lacks the option, or it needs tracking. */
export type Refusal = 'guest' | 'notOffered' | 'needsTracking';

/** The portal's defaults, overridden by what a draft or a campaign has stored. */
export function startOptions(
  { isSecureEmailEnabled, isMessageTrackingEnabled }: Author['permissions'],
  stored: MessageOptions = {},
  expiryDate?: string,
): ComposeOptions {
  const isTracked = isSecureEmailEnabled && isMessageTrackingEnabled;
  const fyeoType = uncapitalized(stored.fyeoType);
  return {
    allowReply: stored.allowReply ?? true,
    allowForward: stored.allowForward ?? true,
    fyeoType: fyeoType === 'uniquePassword' || fyeoType === 'accountPassword' ? fyeoType : 'disabled',
    allowTracking: stored.allowTracking ?? isTracked,
    shareTracking: stored.shareTracking ?? isTracked,
    expiryGroup: 'Always',
    expiryDate: expiryDate || null,
    basic: false,
  };
}

export function isSwitchOn(options: ComposeOptions, name: SwitchName): boolean {
  return {
    replyFreeze: !options.allowReply,
    forwardFreeze: !options.allowForward,
    confidential: options.fyeoType === 'accountPassword',
    fyeo: options.fyeoType === 'uniquePassword',
    messageExpiry: options.expiryDate !== null,
    // an unencrypted mail is never tracked
    tracking: options.allowTracking && !options.basic,
    sharedTracking: options.shareTracking && !options.basic,
  }[name];
}

/** Whether the portal offers the option for this kind of message. */
export function isOffered(name: SwitchName, { permissions, isCampaign }: Author): boolean {
  if (!permissions.isSecureEmailEnabled) return false;
  return {
    replyFreeze: true,
    forwardFreeze: true,
    confidential: permissions.isConfidentialEnabled && !isCampaign,
    fyeo: permissions.isFyeoEnabled && !isCampaign,
    messageExpiry: permissions.isMessageExpiryEnabled,
    tracking: permissions.isMessageTrackingEnabled,
    sharedTracking: permissions.isMessageTrackingEnabled,
  }[name];
}

/** The options after a click on a switch. One that is not offered ends up off, except for a stored expiry. */
export function toggle(
  options: ComposeOptions,
  name: SwitchName,
  author: Author,
): { options: ComposeOptions; refusal?: Refusal } {
  const isOn = isSwitchOn(options, name);
  if (author.isGuest) return { options, refusal: 'guest' };
  if (!isOffered(name, author)) {
    const changes = isOn && name !== 'messageExpiry' ? turnOff(options, name, author) : {};
    return { options: { ...options, ...changes }, refusal: 'notOffered' };
  }
  if (name === 'sharedTracking' && !options.allowTracking)
    return { options: { ...options, shareTracking: false }, refusal: 'needsTracking' };
  return { options: { ...options, ...(isOn ? turnOff : turnOn)(options, name, author) } };
}

/** FYEO implies a forward freeze, so the two move together wherever the user can switch FYEO. */
const hasCoupledFyeo = (options: ComposeOptions, author: Author) =>
  isSwitchOn(options, 'fyeo') && isOffered('fyeo', author);

function turnOn(options: ComposeOptions, name: SwitchName, author: Author): Partial<ComposeOptions> {
  switch (name) {
    case 'replyFreeze':
      return { allowReply: false };
    case 'forwardFreeze':
      return { allowForward: false };
    case 'confidential':
      return { fyeoType: 'accountPassword', ...(hasCoupledFyeo(options, author) && { allowForward: true }) };
    case 'fyeo':
      return { fyeoType: 'uniquePassword', allowForward: false };
    case 'messageExpiry':
      return { expiryDate: dateUtils.getDefaultTime(author.permissions.defaultMessageExpiry) };
    case 'tracking':
    case 'sharedTracking':
      return { allowTracking: true, shareTracking: true };
  }
}

function turnOff(options: ComposeOptions, name: SwitchName, author: Author): Partial<ComposeOptions> {
  switch (name) {
    case 'replyFreeze':
      return { allowReply: true };
    case 'forwardFreeze':
      return { allowForward: true, ...(hasCoupledFyeo(options, author) && { fyeoType: 'disabled' }) };
    case 'confidential':
      return { fyeoType: 'disabled' };
    case 'fyeo':
      return { fyeoType: 'disabled', ...(hasCoupledFyeo(options, author) && { allowForward: true }) };
    case 'messageExpiry':
      return { expiryDate: null };
    case 'tracking':
      return { allowTracking: false, shareTracking: false };
    case 'sharedTracking':
      return { shareTracking: false };
  }
}
