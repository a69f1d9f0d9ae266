// Where the user was when this browser tab was last used, for its next start.

import { pageUrl } from '#app/launch/pageUrl';
import { QueryString } from '#app/launch/QueryString';
import { getTabText, setTabText } from '#app/preferences/preferences';
import { Folders, ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { parseHash } from '#app/routing/router';
import { recordOf } from '#base/recordOf';
import { labelOf, pageOwner } from './pageOwner';

interface Place {
  owner: string;
  /** A page that starts with this fragment in its address opens the other one instead. */
  from: string;
  to: string;
  /** What a link gives to the first compose, until the user has begun one. */
  given?: string | undefined;
  /** What only the page knows of `to`. */
  state?: object | undefined;
}

const name = 'place';
const ownLabel = () => labelOf(pageOwner.emailAddress ?? '');
const storedPlace = (): Partial<Place> => recordOf(getTabText(name));
const store = (place: Place) => setTabText(name, JSON.stringify(place));

/** Has a restart of this page open `to`, as the draft of an answer instead of another answer. */
export const openAtRestart = (to: string, state?: object): void =>
  store({ owner: ownLabel(), from: location.hash, to, state });

export const forgetPlace = (): void => setTabText(name);

/** The session has expired, and its user is about to sign in again. */
export function keepPlace(): void {
  const { from, to, given, state } = storedPlace();
  store({ owner: ownLabel(), from: '', to: (from === location.hash && to) || location.hash, given, state });
}

let returnedState: object | undefined;

/** The `state` of the place to which the user has returned, for the first screen that asks. */
export function takeState(): object | undefined {
  const state = returnedState;
  returnedState = undefined;
  return state;
}

/** Call it once the user is known, and before the page reads its address. */
export async function returnToPlace(): Promise<void> {
  const { owner, from, to, given, state } = storedPlace();
  const isOwn = owner === ownLabel();
  forgetPlace();
  keepGiven(QueryString.get('compose') || (isOwn && given));
  if (!isOwn || !to || to === location.hash || from !== location.hash) return;
  const list = await listInstead(to);
  if (!list) returnedState = state;
  history.replaceState(history.state, '', pageUrl(location.search + (list ?? to)));
}

/** Takes it out of the address, which the browser history keeps for the next user. */
function keepGiven(given: string | false | undefined): void {
  if (!given) return;
  QueryString.list.compose = given;
  QueryString.hideContent();
  store({ owner: ownLabel(), from: '', to: '', given });
}

/** The list to open in place of a draft that was sent or deleted meanwhile. */
async function listInstead(place: string): Promise<string | undefined> {
  const [module, folder, action, guid] = parseHash(place) ?? [];
  if (module !== ModuleNames.Messages || action !== ModuleAction.Compose || !guid) return undefined;
  const isFromTrash = folder === Folders[module]?.byName.Trash;
  // loaded with the features by now, and not needed by the sign-in page
  const drafts = await import('../messages/sentDraft').catch(() => undefined);
  return (await drafts?.isDraftOver(guid, isFromTrash)) ? `#${routeText({ module, folder })}` : undefined;
}
