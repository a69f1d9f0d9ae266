/*
 * Builds the menu of a list row. rowOptionNames supplies the option names in display order, the
 * rowOptions table gives each name a look, an action and sometimes a check, and the presenter
 * renders the result. The check only tells menuOption whether the option is enabled and does not
 * guard the action, so an action that can be refused has to test its own preconditions. Checks run
 * when the menu is built, actions when an option is chosen.
 */
import type { TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import {
  isForwardAllowed,
  isFYEOMessage,
  isMessageDisabledForRecall,
  isReplyAllAllowed,
  isReplyAllowed,
  isServiceEnabled,
} from '#model/messages/messageRules';
import { showFYEOUnableFeature } from '../files/AttachmentHelpers';
import { downloadGoogleFile, downloadOutlookFile } from './rows/accountActions';
import { downloadFile, downloadOriginal, mayDownload, mayPrint } from './rows/fileActions';
import type { MenuRow } from './rows/MenuRow';
import { type RowOptionName, rowOptionNames } from './rows/rowMenus';
import { type MenuOptionName, menuOption, type TileMenuOption } from './TileMenuOption';
import { TileSlideInMenuPresenter } from './TileSlideInMenuPresenter';
import { tileSlineInManager as manager } from './tileSlineInManager';

/** The menu of a row in the current module and folder. Every list passes this function as its option `tileMenu`. */
export const tileMenu = (row: MenuRow): TemplateResult => TileSlideInMenuPresenter(getMenuOptions(row));

export function getMenuOptions(row: MenuRow): TileMenuOption[] {
  return rowOptionNames(row).map((name) => {
    const [look, action, isEnabled] = rowOptions[name];
    // The handler closes over this row and ignores the check. Without a check, undefined is passed
    // on and the option counts as enabled.
    return menuOption(look, () => action(row), isEnabled?.(row));
  });
}

/**
 * The look can differ from the option's name, and several names can share one: 'outlookDownload'
 * and 'googleDownload' are both drawn as 'download' but run different actions.
 */
type RowOption = [look: MenuOptionName, action: (row: MenuRow) => void, isEnabled?: (row: MenuRow) => boolean];

const mayDelete = () => isServiceEnabled('deleteMessage');
const mayRecall = (row: MenuRow) => isServiceEnabled('messageRecall') && !isMessageDisabledForRecall(row);
/**
 * One allowed answer is enough to enable the combined phone option; the dialog then marks the
 * others as disabled.
 */
const mayAnswer = (row: MenuRow) => isReplyAllowed(row) || isReplyAllAllowed(row) || isForwardAllowed(row);

/**
 * The Record type demands an entry for each RowOptionName, so a name added in rowMenus does not
 * compile until it has one here. deleteEvent and dismissEvent run the same deleteMessage as delete
 * and dismiss but carry no mayDelete check.
 */
const rowOptions: Record<RowOptionName, RowOption> = {
  reply: ['reply', manager.replyMessage, isReplyAllowed],
  replyAll: ['replyAll', manager.replyAllMessage, isReplyAllAllowed],
  forward: ['forward', forward, isForwardAllowed],
  replyOrForward: ['replyOrForward', chooseAnswer, mayAnswer],
  move: ['move', select, () => App.portalPermissionsManager.isLabelsEnabled],
  delete: ['delete', manager.deleteMessage, mayDelete],
  dismiss: ['dismiss', manager.deleteMessage, mayDelete],
  recall: ['recall', manager.recallMessage, mayRecall],
  restore: ['restore', manager.restoreMessage],

  accept: ['accept', manager.acceptEventMessage],
  maybe: ['maybe', manager.maybeEventMessage],
  decline: ['decline', manager.declineEventMessage],
  deleteEvent: ['delete', manager.deleteMessage],
  dismissEvent: ['dismiss', manager.deleteMessage],

  download: ['download', downloadFile, mayDownload],
  downloadOriginal: ['downloadOriginal', downloadOriginal, mayDownload],
  preview: ['preview', manager.previewFile, checkCanPreview],
  print: ['print', manager.printFile, (row) => mayPrint(row) && checkCanPreview(row)],
  sign: ['sign', manager.reviewAndEsign],
  outlookDownload: ['download', downloadOutlookFile],
  googleDownload: ['download', downloadGoogleFile],

  compose: ['compose', manager.contactCompose],
  composeFile: ['composeFile', manager.contactComposeAttachment],
  composeDocument: [
    'composeDocument',
    manager.contactComposeEsignature,
    () => App.portalPermissionsManager.isESignatureComposeEnabled,
  ],
};

/** Documents for signature keep their preview and print options, whatever their record says. */
function checkCanPreview({ canPreview }: MenuRow): boolean {
  // Only an explicit false switches the options off; a row that says nothing about canPreview
  // keeps them.
  return canPreview !== false || App.Globals.route?.module === ModuleNames.ESignatures;
}

/**
 * Tests FYEO before anything else, so an FYEO message gets this alert even if its forwarding is
 * also frozen. manager.forwardMessage repeats the FYEO test for callers that do not come through
 * here.
 */
function forward(row: MenuRow): void {
  if (isFYEOMessage(row)) showFYEOUnableFeature();
  else manager.forwardMessage(row);
}

/** Checks the row, which opens the selection menu with the labels. */
function select({ guid, isChecked }: MenuRow): void {
  // A row that is already checked stays checked, since this option never unchecks.
  if (!isChecked) vent.pub('list:checked:add:from:message:view', guid);
}

/** On a phone, one option stands for the three kinds of answer, and a dialog offers them. */
function chooseAnswer(row: MenuRow): void {
  const { REPLY, REPLY_ALL, FORWARD } = Locale.Message;
  // Each entry holds both what the dialog shows and what runs afterwards, linked by `action`.
  // Forward uses the local function, so that an FYEO message gets the same alert as in the full
  // menu.
  const answers = [
    { action: 'reply', text: REPLY, icon: 'reply', isAllowed: isReplyAllowed(row), run: manager.replyMessage },
    {
      action: 'replyAll',
      text: REPLY_ALL,
      icon: 'reply-all',
      isAllowed: isReplyAllAllowed(row),
      run: manager.replyAllMessage,
    },
    { action: 'forward', text: FORWARD, icon: 'forward', isAllowed: isForwardAllowed(row), run: forward },
  ];
  vent.pub('modalmenu:create', {
    buttonList: answers.map(({ action, text, icon, isAllowed }) => ({
      action,
      text,
      icons: [icon],
      classes: { [`btn-${icon}`]: true, disabled: !isAllowed },
    })),
    allowDisabledClick: true,
    // Disabled buttons can be clicked too, so that the chosen action can explain its refusal with
    // an alert. A result that matches no action does nothing.
    callback: (chosen) => answers.find(({ action }) => action === chosen)?.run(row),
  });
}
