import { mailCommands } from './messages/legacyMail.ts';
import { Bytes, type Call, Refusal, type Routes } from './routes.ts';
import { writeEmpty } from './settings.ts';
import { resumeSession } from './World.ts';

/**
 * Handlers of the legacy API, by command name. `call.body` is the command's data, and the return value becomes the
 * response's data, with each `Date` in the legacy date format. Handlers report errors by throwing a `Refusal`.
 */
export type Commands = Record<string, (call: Call) => unknown>;

const commands: Commands = { ...mailCommands };

/** Matches the unquoted `new Date(ms)` of legacy JSON. Also matches strings, so that dates inside them are skipped. */
const bareDates = /"(?:[^"\\]|\\.)*"|new Date\((-?\d+)\)/g;

/** Parses legacy JSON. Dates become milliseconds. */
export const readDialect = (text: string): unknown =>
  JSON.parse(text.replace(bareDates, (found, time: string | undefined) => time ?? found));

export function writeDialect(value: unknown): string {
  if (value instanceof Date) return `new Date(${value.getTime()})`;
  if (Array.isArray(value)) return `[${value.map(writeDialect).join()}]`;
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? 'null';
  const members = Object.entries(value).filter(([, one]) => one !== undefined);
  return `{${members.map(([name, one]) => `${JSON.stringify(name)}:${writeDialect(one)}`).join()}}`;
}

const answer = (command: string, errCode: number, errDesc: string, data: unknown = {}) =>
  new Bytes(writeDialect({ header: { command, errCode, errDesc }, data }), 'text/plain; charset=utf-8', {}, 200);

/** The legacy API reports errors in the body's `header` field, with HTTP status 200. */
export const refuseCommand = ({ errorCode, message }: Refusal, command: string): Bytes =>
  answer(command, Number(errorCode), message);

export const legacyRoutes: Routes = {
  'POST /api.aspx': async (call) => {
    const { header = {}, data = {} } = call.body;
    const command = `${header.command}`;
    try {
      const handler = Object.hasOwn(commands, command) && commands[command];
      if (!handler) throw new Refusal('1001000', 'There is no such command.');
      const isExtended = call.headers['x-vp-reset-session-expiry'] !== 'false';
      const user = resumeSession(call.world, header.token, call.portal.code, isExtended);
      if (!user) throw new Refusal('1001010', 'Your session has expired.');
      const written = await handler({ ...call, user, token: header.token, body: data });
      return answer(command, 0, '', writeEmpty(call.world, written));
    } catch (error) {
      if (error instanceof Refusal) return refuseCommand(error, command);
      throw error;
    }
  },
};
