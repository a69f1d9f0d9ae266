import { addPerson, addressOf, type Person } from './accounts/people.ts';
import { changeDeployment } from './deployment.ts';
import { findPortal } from './portals.ts';
import { Refusal, type Routes } from './routes.ts';
import { samplePassword } from './samples/samplePeople.ts';
import type { World } from './World.ts';

/** An entry of the request log. */
export interface Seen {
  method: string;
  path: string;
  query: string;
  headers: object;
  body: unknown;
  status: number;
  /** When the headers arrived and when the response was ready, in milliseconds since 1970. */
  startedAt: number;
  endedAt: number;
}

/** Overrides the response to matching requests. */
export interface Rule {
  method?: string;
  /** May end in "*", and may contain a query. */
  path: string;
  status?: number;
  errorCode?: string;
  message?: string;
  /** A string is sent as plain text, anything else as JSON. */
  body?: unknown;
  /** Milliseconds before the request is handled. */
  delay?: number;
  /** Milliseconds between the handling and the response. */
  answerDelay?: number;
  /** Makes both delays random, from 0 to the given time. The same seed gives the same times in the same order. */
  seed?: number;
  /** Cuts the connection without handling the request. */
  drop?: boolean;
  /** Handles the request, then cuts the connection instead of responding. */
  dropAnswer?: boolean;
  /** Handles the request, then cuts the connection within the response. No browser repeats the request by itself. */
  cutAnswer?: boolean;
  /** How many matching requests pass before the rule applies. */
  after?: number;
  /** How many requests the rule applies to; 1 by default. */
  times?: number;
  /** After the first, the rule applies to each n-th matching request only. */
  every?: number;
}

/** Whether the rule takes the place of the route's handler. With only delays or a lost response, the handler still runs. */
export const replaces = ({ drop, errorCode, status, body, ...others }: Rule): boolean => {
  const { delay, answerDelay, dropAnswer, cutAnswer } = others;
  const isHandled = delay !== undefined || answerDelay !== undefined || dropAnswer || cutAnswer;
  return Boolean(drop || errorCode || status || body !== undefined || !isHandled);
};

/** The next of a fixed sequence of numbers below 2 ** 32 (a linear congruential generator). */
const nextSeed = (seed: number) => (Math.imul(seed, 1_664_525) + 1_013_904_223) >>> 0;

/** Replaces the longest delays of a rule with a seed by the ones for its next request. */
function withRandomDelays(rule: Rule): Rule {
  if (rule.seed === undefined) return rule;
  const share = () => {
    rule.seed = nextSeed(rule.seed!);
    return rule.seed / 2 ** 32;
  };
  const { delay = 0, answerDelay = 0 } = rule;
  return { ...rule, delay: delay * share(), answerDelay: answerDelay * share() };
}

function matches(rule: Rule, method: string, path: string, search: string): boolean {
  if ((rule.method ?? method) !== method) return false;
  const address = rule.path.includes('?') ? path + search : path;
  return rule.path.endsWith('*') ? address.startsWith(rule.path.slice(0, -1)) : address === rule.path;
}

/** Updates the person with this address, adding them first if they are unknown. */
function changePerson(world: World, body: Partial<Person>): Person {
  const emailAddress = addressOf(body.emailAddress);
  if (!emailAddress) throw new Refusal('928', 'A person needs an address.');
  const person =
    world.people.find((one) => one.emailAddress === emailAddress) ??
    addPerson(world, { emailAddress, state: 'Enabled', password: samplePassword });
  return Object.assign(person, body, { emailAddress });
}

/** The control interface, through which tests and demos set up the service. */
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
    'POST /deployment': ({ world, body }) => changeDeployment(world, body),
    'POST /people': ({ world, body }) =>
      Array.isArray(body) ? body.map((person) => changePerson(world, person)) : changePerson(world, body),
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
    'DELETE /rules': () => {
      this.rules = [];
      return {};
    },
  };

  /** The first rule that applies to a request. Call once per request: it counts down `after` and `times`. */
  ruleFor(method: string, path: string, search: string): Rule | undefined {
    const matching = this.rules.filter((one) => matches(one, method, path, search));
    const rule = matching.find(({ after }) => !after);
    for (const waiting of matching) if (waiting.after) waiting.after--;
    if (!rule) return undefined;
    rule.after = (rule.every ?? 1) - 1;
    rule.times = (rule.times ?? 1) - 1;
    if (rule.times <= 0) this.rules.splice(this.rules.indexOf(rule), 1);
    return withRandomDelays(rule);
  }
}
