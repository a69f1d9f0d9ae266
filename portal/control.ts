import { Refusal, type Routes } from './routes';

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
  /** May end in "*". */
  path: string;
  status?: number;
  errorCode?: string;
  message?: string;
  body?: unknown;
  delay?: number;
  drop?: boolean;
  times?: number;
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
    'POST /rules': ({ body }) => {
      const rules: Rule[] = [body].flat();
      if (rules.some((rule) => typeof rule?.path !== 'string')) throw new Refusal('928', 'A rule needs a path.');
      this.rules.push(...rules);
      return {};
    },
  };

  /** The rule for a request, counted as used. */
  ruleFor(method: string, path: string): Rule | undefined {
    const rule = this.rules.find(
      (one) =>
        (one.method ?? method) === method &&
        (one.path.endsWith('*') ? path.startsWith(one.path.slice(0, -1)) : path === one.path),
    );
    if (rule) {
      rule.times = (rule.times ?? 1) - 1;
      if (rule.times <= 0) this.rules.splice(this.rules.indexOf(rule), 1);
    }
    return rule;
  }
}
