import { App } from '../App';
import { Folders, type MailAccount, ModuleAction, ModuleNames, mailboxOf } from './route';

export const isInMessages = (): boolean => App.Globals.route?.module === ModuleNames.Messages;

export const isInCampaigns = (): boolean => App.Globals.route?.module === ModuleNames.Campaigns;

export const isInESignatures = (): boolean => App.Globals.route?.module === ModuleNames.ESignatures;

/** The account whose mails are on screen. */
export const currentMailbox = (): MailAccount | undefined => mailboxOf(App.Globals.route ?? {});

/** Whether the route is in one of these built-in folders of the secure messages. */
export const isInMessageFolder = (...names: string[]): boolean =>
  isInMessages() && names.some((name) => App.Globals.route?.folder === Folders[ModuleNames.Messages]?.byName[name]);

export const isInDrafts = (): boolean => isInMessageFolder('Draft');

export const isViewing = (): boolean => App.Globals.route?.action === ModuleAction.View;

/** The page shows nothing but the tracking sheet. */
export const isSheetOnly = (): boolean => Boolean(App.singleMode?.enabled && App.singleMode.tlOnly);

/** The page shows an item without its tracking sheet, as its address asks. */
export const isSheetHidden = (): boolean => Boolean(App.singleMode?.enabled && App.singleMode.hideTL);
