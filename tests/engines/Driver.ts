import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { onTestFinished, vi } from 'vitest';

/** What the journey needs of a browser. The browser ends with the test that launched it. */
export interface Driver {
  open(url: string): Promise<void>;
  /** Goes one step back in the history. */
  back(): Promise<void>;
  /** Evaluates an expression whose value is a string. */
  evaluate(expression: string): Promise<string>;
  /** Sends the actions of one input source, in the format of the WebDriver standard. */
  perform(source: object): Promise<void>;
  setFile(inputSelector: string, path: string): Promise<void>;
  /** A PNG in base64. */
  screenshot(): Promise<string>;
}

export const windowSize = { width: 1440, height: 900 };

/** In milliseconds. Generous, because a browser takes minutes to start on a very busy machine. */
export const stepTimeout = 240_000;

/** Repeats `attempt` until it no longer throws. */
export const eventually = <T>(attempt: () => T | Promise<T>): Promise<T> =>
  vi.waitFor(attempt, { timeout: stepTimeout, interval: 200 });

/** A new folder that is removed after the test. */
export async function temporaryFolder(): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'engines-'));
  onTestFinished(() => rm(folder, { recursive: true, force: true, maxRetries: 10 }));
  return folder;
}

interface Program {
  /** Returns the first match in what the program prints, on either stream. */
  waitForOutput(pattern: RegExp): Promise<string>;
}

/** Runs the program that this environment variable names, until the test ends. */
export function startProgram(variable: string, args: string[], env: Record<string, string> = {}): Program {
  const path = process.env[variable];
  if (!path) throw new Error(`${variable} is not set: run "npm run test:engines".`);
  const child = spawn(path, args, { env: { ...process.env, ...env }, stdio: ['ignore', 'pipe', 'pipe'] });
  onTestFinished(() => stop(child));

  const lines: string[] = [];
  for (const input of [child.stdout, child.stderr]) createInterface({ input }).on('line', (line) => lines.push(line));
  const waitForOutput = (pattern: RegExp) =>
    eventually(() => {
      const match = lines.map((line) => pattern.exec(line)).find(Boolean);
      if (!match) throw new Error(`${path} did not start:\n${lines.join('\n')}`);
      return match[0];
    });
  return { waitForOutput };
}

async function stop(child: ChildProcess): Promise<void> {
  if (!child.kill()) return;
  const lastResort = setTimeout(() => child.kill('SIGKILL'), 10_000);
  await once(child, 'exit');
  clearTimeout(lastResort);
}
