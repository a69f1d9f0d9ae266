import { addPerson, addressOf, type Person } from './accounts/people.ts';
import { findPortal } from './portals.ts';
import { Refusal, type Routes } from './routes.ts';
import { samplePassword } from './samples/samplePeople.ts';
import type { World } from './World.ts';

/** A request as the service saw it. */
export interface Seen {
  method: string;
  path: string;
  query: string;
  headers: object;
  body: unknown;
  status: number;
}

/** How the next matching requests are to be answered instead. */
export interface Rule {
  method?: string;
  /** May end in "*", and may hold a query. */
  path: string;
  status?: number;
  errorCode?: string;
  message?: string;
  /** Sent as JSON, a text as it is. */
  body?: unknown;
  delay?: number;
  drop?: boolean;
  times?: number;
}

/** Whether a rule answers by itself; one that only delays lets the service answer. */
export const replaces = ({ delay, drop, errorCode, status, body }: Rule): boolean =>
  Boolean(!delay || drop || errorCode || status || body !== undefined);

/** Changes what is known of an address, or makes it known. */
function changePerson(world: World, body: Partial<Person>): Person {
  const emailAddress = addressOf(body.emailAddress);
  if (!emailAddress) throw new Refusal('928', 'A person needs an address.');
  const person =
    world.people.find((one) => one.emailAddress === emailAddress) ??
    addPerson(world, { emailAddress, state: 'Enabled', password: samplePassword });
  return Object.assign(person, body, { emailAddress });
}

/** What tests and demos arrange; answered only to requests from this machine. */
export class Control {
  readonly seen: Seen[] = [];
  private rules: Rule[] = [];

  constructor(private readonly onReset: () => void) {}

  readonly routes: Routes = {
    'POST /reset': () => {
      this.seen.length = 0;
      this.rules = [];
      this.onReset();
      return {};
    },
    'GET /requests': () => this.seen,
    'GET /mails': ({ world, query }) => world.mails.filter(({ to }) => to === (query.get('to') ?? to)),
    'POST /settings': ({ world, body }) => {
      const portal = findPortal(body.portal ?? 'acme');
      if (!portal) throw new Refusal('928', 'There is no such portal.');
      world.settingsChanges.push({ ...body, portal: portal.code });
    },
    'POST /people': ({ world, body }) => changePerson(world, body),
    'DELETE /sessions': ({ world, query }) => {
      for (const [token, { emailAddress }] of world.sessions)
        if (emailAddress === (query.get('emailAddress') ?? emailAddress)) world.sessions.delete(token);
    },
    'POST /rules': ({ body }) => {
      const rules: Rule[] = [body].flat();
      if (rules.some((rule) => typeof rule?.path !== 'string')) throw new Refusal('928', 'A rule needs a path.');
      this.rules.push(...rules);
      return {};
    },
  };

  /** The rule for a request, counted as used. */
  ruleFor(method: string, path: string, search: string): Rule | undefined {
    const rule = this.rules.find((one) => {
      const address = one.path.includes('?') ? path + search : path;
      return (
        (one.method ?? method) === method &&
        (one.path.endsWith('*') ? address.startsWith(one.path.slice(0, -1)) : address === one.path)
      );
    });
    if (rule) {
      rule.times = (rule.times ?? 1) - 1;
      if (rule.times <= 0) this.rules.splice(this.rules.indexOf(rule), 1);
    }
    return rule;
  }
}
