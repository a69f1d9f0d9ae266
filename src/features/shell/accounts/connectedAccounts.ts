import { App } from '#app/App';
import { type ModuleLetter, ModuleNames } from '#app/routing/route';

/** The module letters of the user's connected mail accounts. */
export const connectedAccounts = (): ModuleLetter[] => [
  ...(App.outlookController?.loggedIn ? [ModuleNames.Outlook] : []),
  ...(App.googleController?.loggedIn ? [ModuleNames.Google] : []),
];
