import { App } from '#app/App';
import { type ModuleLetter, ModuleNames } from '#app/routing/route';

/** The module letters of the user's connected mailboxes. */
export const connectedAccounts = (): ModuleLetter[] => [
  ...(App.outlookController?.loggedIn && App.outlookController.hasMailbox !== false ? [ModuleNames.Outlook] : []),
  ...(App.googleController?.loggedIn ? [ModuleNames.Google] : []),
];
