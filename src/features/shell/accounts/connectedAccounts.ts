import { App } from '#app/App';
import { type ModuleLetter, ModuleNames } from '#app/routing/route';

/** The mail accounts that the user has connected, by their modules. */
export const connectedAccounts = (): ModuleLetter[] => [
  ...(App.outlookController?.loggedIn ? [ModuleNames.Outlook] : []),
  ...(App.googleController?.loggedIn ? [ModuleNames.Google] : []),
];
