import { type AppEvents, vent } from '#base/bus';
import { decodeText } from '#base/decodeText';
import { App, provide } from '../App';
import '../preferences/preferences';

declare module '../App' {
  interface Application {
    /** A launch parameter's value, if it stands in the page's address. */
    launchParameter?(name: string): string | undefined;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** The links of the service's mails ask for these, each with the value that the link carries. */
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

/** What the page's address asks the program to do. */
export const QueryString = {
  /** Values by name. Each name stands here as written, in lower case, and with its first letter in either case. */
  list: {} as Record<string, string | false>,

  /** Reads the page's address. */
  init(): void {
    const { search, hash } = location;
    QueryString.list = parse(search || hash);
    QueryString.checkPreference();
  },

  /** Keeps what concerns the first message for later. */
  checkPreference(): void {
    for (const name of preferences) if (QueryString.has(name)) App.setPref({ [name]: QueryString.list[name] });
  },

  get: (name: string): string | false => (QueryString.has(name) ? QueryString.list[name]! : false),

  has: (names: string | string[]): boolean => [names].flat().every((name) => Object.hasOwn(QueryString.list, name)),

  /** The parameters of any address, as they are written. */
  slice: (address: string): Record<string, string | undefined> =>
    Object.fromEntries(pairs(address).map(([name, value]) => [name, withoutDashes(name, value)])),

  /** The parts of the address after "#", or false without one. */
  hash: (): string[] | false => location.hash.startsWith('#') && location.hash.slice(1).toLowerCase().split('/'),

  /** Announces what a mail's link asks for; tells whether there was anything. */
  launch(): boolean {
    const found = Object.entries(launchEvents).flatMap(([name, event]) => {
      const value = QueryString.get(name);
      return value === false ? [] : [{ event, value }];
    });
    for (const { event, value } of found) vent.pub(event, value);
    return found.length > 0;
  },

  /** Makes the program forget a parameter; the page's address keeps it. */
  cleanItem(name: string): void {
    delete QueryString.list[name];
  },

  /** Takes a parameter out of the page's address and loads the page anew without it. */
  remove(name: string): void {
    if (takeOut([name.toLowerCase()])) location.reload();
  },

  /** Takes session tokens, or why there is none, out of the page's address and the history once they are used. */
  hideTokens: () => void takeOut(['t', 'token', 'authguid', 'error', 'errormsg']),

  /** The same for what a mail's link asked for: a reload does not ask again. */
  hideLinks: () => void takeOut(Object.keys(launchEvents)),

  /** The parameters of these names as the query of another address. */
  appendUrl(names = ['ic', 'mg', 'preview', 'fullscreen', 'sm', 'tl']): string {
    const found = names.filter(QueryString.has);
    const query = found.map((name) => `${name}=${encodeURIComponent(QueryString.list[name] || '')}`).join('&');
    return query && `?${query}`;
  },
};

/** Name and value of each pair behind the first "?", undecoded. */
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
  // the sign-on proxies write blanks of this text as "+"; elsewhere, as in mail addresses, it is meant
  const text = name.toLowerCase() === 'errormsg' ? value?.replaceAll('+', ' ') : value;
  return text && decodeText(text);
}

const withoutDashes = (name: string, value: string | undefined) =>
  guids.includes(name.toLowerCase()) ? value?.replaceAll('-', '') : value;

/** Writes the page's address anew without these parameters; tells whether it had any. */
function takeOut(names: string[]): boolean {
  const { pathname, search, hash } = location;
  const shorter = without(names, search) + without(names, hash);
  if (shorter === search + hash) return false;
  history.replaceState(history.state, '', pathname + shorter);
  return true;
}

function without(names: string[], address: string): string {
  const [path, ...query] = address.split('?');
  const isOther = (pair: string) => !names.includes(pair.split('=')[0]!.toLowerCase());
  const others = query.join('?').split('&').filter(isOther).join('&');
  return others ? `${path}?${others}` : path!;
}

provide({
  launchParameter(name) {
    const value = QueryString.get(name);
    return value === false ? undefined : value;
  },
});
