import { type AppEvents, vent } from '#base/bus';
import { decodeText } from '#base/decodeText';
import { isSameGuid } from '#base/guid';
import { setPref } from '../preferences/preferences';
import { pageUrl } from './pageUrl';

declare module '#base/bus' {
  interface AppEvents {
    /** Published for links in the service's e-mails, each with the value of its URL parameter. */
    'querystring:registration': [key?: string];
    'querystring:invitationkey': [key: string];
    'querystring:forgotpassword': [token: string];
    'querystring:setpassword': [token: string];
    'querystring:registrationconfirm': [token: string];
    'querystring:aliasconfirm': [token: string];
    'querystring:invitation': [token: string];
  }
}

declare module '../preferences/preferences' {
  interface Preferences {
    /** Attachment to show with the first message. */
    preview?: string | false;
    fullscreen?: string | boolean;
  }
}

const launchEvents = {
  r: 'querystring:registration',
  ik: 'querystring:invitationkey',
  fp: 'querystring:forgotpassword',
  sp: 'querystring:setpassword',
  rc: 'querystring:registrationconfirm',
  ic: 'querystring:aliasconfirm',
  i: 'querystring:invitation',
} satisfies Record<string, keyof AppEvents>;

const guids = ['mg', 'preview'];
const preferences = ['preview', 'fullscreen'] as const;

/** The launch parameters in the page URL. */
export const QueryString = {
  /** Values by name. Each name is stored as written, in lower case, and with its first letter in either case. */
  list: {} as Record<string, string | false>,

  init(): void {
    const { search, hash } = location;
    QueryString.list = parse(search || hash);
    QueryString.checkPreference();
  },

  /** Saves `preview` and `fullscreen` as preferences, for when the first message opens. */
  checkPreference(): void {
    for (const name of preferences) if (QueryString.has(name)) setPref({ [name]: QueryString.list[name] });
  },

  get: (name: string): string | false => (QueryString.has(name) ? QueryString.list[name]! : false),

  has: (names: string | string[]): boolean => [names].flat().every((name) => Object.hasOwn(QueryString.list, name)),

  /** The query parameters of any URL, not decoded. */
  slice: (address: string): Record<string, string | undefined> =>
    Object.fromEntries(pairs(address).map(([name, value]) => [name, withoutDashes(name, value)])),

  /** The lower-cased segments of the URL fragment, or false if there is none. */
  hash: (): string[] | false => location.hash.startsWith('#') && location.hash.slice(1).toLowerCase().split('/'),

  /** Publishes an event for each e-mail link parameter. Returns whether there were any. */
  launch(): boolean {
    const found = Object.entries(launchEvents).flatMap(([name, event]) => {
      const value = QueryString.get(name);
      return value === false ? [] : [{ event, value }];
    });
    for (const { event, value } of found) vent.pub(event, value);
    return found.length > 0;
  },

  /** Whether the page was opened from a link in one of the service's e-mails. */
  check: (): boolean => [...Object.keys(launchEvents), 'mg'].some((name) => QueryString.has(name)),

  /** Removes a parameter from `list`; the URL is unchanged. */
  cleanItem(name: string): void {
    delete QueryString.list[name];
  },

  /** Removes a parameter from the URL and reloads, if it was present. */
  remove(name: string): void {
    if (removeFromUrl([name.toLowerCase()])) location.reload();
  },

  /** Removes session tokens, keys and sign-on errors from the URL and its history entry. */
  hideTokens: () => void removeFromUrl(['t', 'key', 'token', 'authguid', 'error', 'errormsg']),

  /** Removes a re-authentication's outcome from the URL and its history entry. */
  hideReauthentication: () => void removeFromUrl(['reauthtoken', 'state']),

  /** Removes an OAuth authorization's outcome from the URL and its history entry. */
  hideAuthorizationCode: () => void removeFromUrl(['code', 'session_state']),

  /** Removes the address that fills in the sign-in form. */
  hideAddress: () => void removeFromUrl(['e', 'email']),

  /** Removes the e-mail link parameters from the URL, so that a reload does not repeat their action. */
  hideLinks: () => void removeFromUrl(Object.keys(launchEvents)),

  /** Removes the content that a link gives to a compose. */
  hideContent: () => void removeFromUrl(['compose']),

  /** Removes the message that the link opens, once `guid` has opened, and how to show its file. */
  hideMessage(guid: string): void {
    const { mg = guid } = QueryString.slice(location.search || location.hash);
    if (isSameGuid(mg, guid)) removeFromUrl(['mg', 'preview', 'fullscreen']);
  },

  /** A query string that forwards the named parameters to another URL. */
  appendUrl(names = ['ic', 'mg', 'preview', 'fullscreen', 'sm', 'tl', 'shared']): string {
    const found = names.filter(QueryString.has);
    const query = found.map((name) => `${name}=${encodeURIComponent(QueryString.list[name] || '')}`).join('&');
    return query && `?${query}`;
  },
};

/** The name-value pairs after the first "?", not decoded. */
function pairs(address: string): Array<[name: string, value: string | undefined]> {
  const query = address.split('?')[1] ?? '';
  return query.split('&').flatMap((pair) => {
    const [name, ...value] = pair.split('=');
    return name ? [[name, value.length > 0 ? value.join('=') : undefined]] : [];
  });
}

function parse(address: string): Record<string, string> {
  const all = pairs(address).flatMap(([name, raw]) => {
    const value = withoutDashes(name, decode(name, raw)) ?? 'null';
    const [first, rest] = [name.charAt(0), name.slice(1)];
    const forms = [first.toUpperCase() + rest, first.toLowerCase() + rest, name.toLowerCase(), name];
    return forms.map((form) => [form, value]);
  });
  return Object.fromEntries(all);
}

function decode(name: string, value: string | undefined): string | undefined {
  // Sign-on proxies encode spaces in `errormsg` as "+". In other values, such as e-mail addresses, "+" is literal.
  const text = name.toLowerCase() === 'errormsg' ? value?.replaceAll('+', ' ') : value;
  return text && decodeText(text);
}

const withoutDashes = (name: string, value: string | undefined) =>
  guids.includes(name.toLowerCase()) ? value?.replaceAll('-', '') : value;

/** Removes these parameters from the URL without reloading. Returns whether any were present. */
function removeFromUrl(names: string[]): boolean {
  const { search, hash } = location;
  const shorter = without(names, search) + without(names, hash);
  if (shorter === search + hash) return false;
  history.replaceState(history.state, '', pageUrl(shorter));
  return true;
}

function without(names: string[], address: string): string {
  const [path, ...query] = address.split('?');
  const isOther = (pair: string) => !names.includes(pair.split('=')[0]!.toLowerCase());
  const others = query.join('?').split('&').filter(isOther).join('&');
  return others ? `${path}?${others}` : path!;
}

export function launchParameter(name: string): string | undefined {
  const value = QueryString.get(name);
  return value === false ? undefined : value;
}
