/*
 * Draws the option switches and carries out clicks on them. A click goes through the draft's
 * `mode`, which may hold it back until a secure message exists; `toggle` then works out the new
 * options or a refusal, and `setOptions` stores them and reports the change to the sheet. The
 * expiry dialog ends in `setOptions` too. The reminders switch only shows a setting of the portal
 * and stores nothing.
 */
import { html, type TemplateResult } from 'lit-html';
import { isProfessional } from '#app/permissions/userLevel';
import { Service } from '#app/portal/Service';
import { isInCampaigns } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { ComposeOptions } from '#model/messages/ComposeOptions';
import { Data } from '#service/user/userSettings';
import { optionRow } from '../parts/optionRow';
import type { Sheet } from '../Sheet';
import { optionTip, remindersSwitchTip, remindersTip, type Tip, titled } from '../tooltips/tooltips';
import { alertTip } from '../tooltips/withTooltip';
import { currentViewer } from '../viewer';
import { type Author, isOffered, isSwitchOn, type Refusal, type SwitchName, toggle } from './composeOptions';
import type { SheetDraft } from './SheetDraft';

const flashTime = 500;

const inputNames: Record<SwitchName, string> = {
  replyFreeze: 'compose-opt-allowReply',
  forwardFreeze: 'compose-opt-allowForward',
  confidential: 'compose-opt-confidential',
  fyeo: 'compose-opt-fyeo',
  messageExpiry: 'compose-opt-expiry',
  tracking: 'compose-opt-allowTracking',
  sharedTracking: 'compose-opt-shareTracking',
};

/**
 * Read anew for each drawing and each click, so a click is judged by the rights and the route of
 * that moment.
 */
const currentAuthor = (): Author => ({ ...currentViewer(), isCampaign: isInCampaigns() });

const isTrackingSwitch = (name: SwitchName) => name === 'tracking' || name === 'sharedTracking';

/** One switch of the compose pane, for a `ul.options`. */
export function composeSwitch(sheet: Sheet, draft: SheetDraft, option: SwitchName, label: string): TemplateResult {
  const author = currentAuthor();
  const isOn = isSwitchOn(draft.options, option);
  const isAvailable = isOffered(option, author);
  // Affects only the tip, which explains a switch that is off as unavailable. The row isn't
  // disabled for it, because a click is what turns the draft secure.
  const needsSecureMode = draft.options.basic && (isTrackingSwitch(option) || option.endsWith('Freeze'));
  const group = isProfessional(Data.settings) ? 'COMPOSE_OPTIONS' : 'GUEST_COMPOSE_OPTIONS';
  const offState = isAvailable && !needsSecureMode ? 'off' : 'disable';
  return optionRow({
    option,
    name: inputNames[option],
    label,
    isOn: isOn || draft.flashing === option,
    isDisabled: author.isGuest || !isAvailable,
    tip: optionTip(group, option, isOn ? 'on' : offState, author.isCampaign),
    detail: option === 'messageExpiry' ? expiryButton(sheet, draft) : undefined,
    onClick: () => onCheckboxToggle(sheet, draft, option),
  });
}

function onCheckboxToggle(sheet: Sheet, draft: SheetDraft, name: SwitchName): void {
  // May run long after the click, so it reads `draft.options` only then. Options are stored even
  // after 'notOffered', since `toggle` may have turned a stored option off; for a guest they are
  // unchanged and nothing is stored.
  const apply = () => {
    const { options, refusal } = toggle(draft.options, name, currentAuthor());
    if (refusal === 'notOffered' && name !== 'messageExpiry') flash(sheet, draft, name);
    if (refusal) alertTip(refusalTip(refusal, name, options));
    if (refusal !== 'guest') setOptions(sheet, draft, options);
  };
  const author = currentAuthor();
  // secure mode turns tracking on by itself
  const comesOnAnyway = isTrackingSwitch(name) && isOffered(name, author) && !author.isGuest;
  // Here `apply` must not follow. An unencrypted draft with `allowTracking` true shows tracking as
  // off; once secure it shows as on, and the toggle would turn it straight off again.
  if (draft.options.basic && comesOnAnyway) draft.mode.turnSecure();
  else draft.mode.change(apply);
}

/**
 * Marks the draft as switched even if the values stay the same, and calls `changed` last, when
 * both fields are set.
 */
function setOptions(sheet: Sheet, draft: SheetDraft, changes: Partial<ComposeOptions>): void {
  draft.options = { ...draft.options, ...changes };
  draft.isSwitched = true;
  sheet.changed();
}

function refusalTip(refusal: Refusal, name: SwitchName, options: ComposeOptions): Tip {
  switch (refusal) {
    case 'guest':
      // Tracking can be on for a guest through the portal's defaults, so only the tracking
      // switches have a tip for that state.
      return optionTip(
        'GUEST_COMPOSE_OPTIONS',
        name,
        isTrackingSwitch(name) && isSwitchOn(options, name) ? 'on' : 'off',
      );
    case 'notOffered':
      return optionTip('COMPOSE_OPTIONS', name, 'disable');
    case 'needsTracking':
      return { content: Locale.Trackleaf.Tooltips.COMPOSE_OPTIONS.SHARED_TRACKING.TRACKING_OFF_BODY };
  }
}

/**
 * Makes a refused switch look on for half a second, without touching the options.
 */
function flash(sheet: Sheet, draft: SheetDraft, name: SheetDraft['flashing']): void {
  draft.flashing = name;
  sheet.changed();
  setTimeout(() => {
    // Another switch may have started flashing meanwhile; its name is then in the field and must
    // stay until its own timer ends.
    if (draft.flashing === name) draft.flashing = undefined;
    sheet.changed();
  }, flashTime);
}

// --- Expiry ---

function expiryButton(sheet: Sheet, draft: SheetDraft): TemplateResult {
  const { expiryDate } = draft.options;
  return html`
    <button class="expiry-date btn-link icon-calendar" aria-haspopup="dialog" @click=${() => onShowDatePicker(sheet, draft)}>
      ${expiryDate ? dateUtils.getDateTime(expiryDate) : Locale.Trackleaf.SET_EXPIRY}
    </button>`;
}

function onShowDatePicker(sheet: Sheet, draft: SheetDraft): void {
  const { SET_EXPIRY, REMOVE_EXPIRY, MESSAGE_EXPIRY_SEND_PASS } = Locale.Trackleaf;
  // Only the refusal is of interest here. The toggled options are dropped, as the date comes from
  // the dialog.
  const { refusal } = toggle(draft.options, 'messageExpiry', currentAuthor());
  if (refusal) {
    alertTip(refusalTip(refusal, 'messageExpiry', draft.options));
    return;
  }
  const held = draft.options.expiryDate;
  // A date that has passed is not offered again; the dialog then starts from `getDefaultTime(0)`,
  // as it does without a date.
  const defaultDate = held && !dateUtils.isPastTime(held) ? held : dateUtils.getDefaultTime(0);
  const options = { defaultDate, confirmText: SET_EXPIRY, cancelText: REMOVE_EXPIRY };
  vent.pub('view:compose:show:datetime:picker', options, (isConfirmed, date) => {
    // The dialog can outlive the draft, and its answer must not reach the next one.
    if (sheet.openDraft !== draft) return;
    const isPast = isConfirmed && dateUtils.isPastTime(date);
    // Only a confirmed date that isn't past turns the draft secure. Cancelling is the "remove"
    // button, so it clears the expiry at once, and so does a past date, which also gets a tip.
    if (isConfirmed && !isPast) draft.mode.change(() => setOptions(sheet, draft, { expiryDate: date }));
    else setOptions(sheet, draft, { expiryDate: null });
    if (isPast) alertTip(titled(MESSAGE_EXPIRY_SEND_PASS));
  });
}

// --- Reminders ---

/** Shows whether the portal reminds signers by itself. A click changes nothing. */
export function remindersSwitch(sheet: Sheet, draft: SheetDraft): TemplateResult {
  const viewer = currentViewer();
  const option = 'esignsReminder';
  const isEnforced = viewer.permissions.isESignatureAutomaticRemindersEnabled;
  // Guests get a tip, and members one with a flash if the portal doesn't remind. Where it does, a
  // member's click has no effect.
  const onClick = () => {
    if (viewer.isGuest) alertTip(optionTip('GUEST_COMPOSE_OPTIONS', option, 'off'));
    else if (!isEnforced) {
      flash(sheet, draft, option);
      alertTip(optionTip('COMPOSE_OPTIONS', option, 'disable'));
    }
  };
  return optionRow({
    option,
    name: 'compose-opt-reminders',
    label: Locale.Trackleaf.REMINDERS,
    isOn: (isEnforced && !viewer.isGuest && !draft.options.basic) || draft.flashing === option,
    isDisabled: true,
    tip: remindersTip(viewer, Service.getData('settings') || undefined),
    switchTip: remindersSwitchTip(viewer),
    onClick,
  });
}
