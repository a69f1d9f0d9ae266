import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Driver, eventually } from './Driver.ts';
import { beginClick, endClick, find } from './inPage.ts';

// WebDriver's codes for the keys.
export const arrowLeft = '\uE012';
export const backspace = '\uE003';
export const control = '\uE009';
export const deletion = '\uE017';
export const end = '\uE010';
export const enter = '\uE007';
export const shift = '\uE008';

/** Acts with real mouse and key events. Every step waits for its element: see `find` for `selector` and `text`. */
export class User {
  private readonly driver: Driver;
  readonly engine: string;

  constructor(driver: Driver, engine: string) {
    this.driver = driver;
    this.engine = engine;
  }

  /** Runs `inspect` in the page, with the element. */
  read<T>(inspect: (element: Element) => T, selector: string, text = ''): Promise<T> {
    const element = `(${find})(${JSON.stringify(selector)}, ${JSON.stringify(text)})`;
    return eventually(() => this.evaluate(`(${inspect})(${element})`));
  }

  async see(selector: string, text?: string): Promise<void> {
    await this.read(() => true, selector, text);
  }

  waitUntilGone(selector: string): Promise<void> {
    return eventually(async () => {
      const isPresent = await this.evaluate(`document.querySelector(${JSON.stringify(selector)}) !== null`);
      if (isPresent) throw new Error(`${selector} is still there`);
    });
  }

  async click(selector: string, text?: string): Promise<void> {
    for (let attempt = 0; attempt < 10; attempt++) {
      const point = await this.read(beginClick, selector, text);
      const actions = [
        { type: 'pointerMove', ...point },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ];
      await this.driver.perform({ type: 'pointer', id: 'mouse', actions });
      if (await eventually(() => this.evaluate(`(${endClick})()`))) return;
    }
    throw new Error(`Every click missed ${selector} with "${text}"`);
  }

  press(label: string): Promise<void> {
    return this.click('button', label);
  }

  /** `held` is a key that stays down meanwhile. */
  type(text: string, held = ''): Promise<void> {
    const down = (value: string) => ({ type: 'keyDown', value });
    const up = (value: string) => ({ type: 'keyUp', value });
    const typed = [...text].flatMap((value) => [down(value), up(value)]);
    const actions = held ? [down(held), ...typed, up(held)] : typed;
    return this.driver.perform({ type: 'key', id: 'keyboard', actions });
  }

  async fill(selector: string, text: string): Promise<void> {
    await this.click(selector);
    await this.type(text);
  }

  chooseFile(inputSelector: string, path: string): Promise<void> {
    return this.driver.setFile(inputSelector, path);
  }

  /** Saves a picture of the page, if the variable SCREENSHOTS names a folder. */
  async screenshot(name: string): Promise<void> {
    const folder = process.env.SCREENSHOTS;
    if (!folder) return;
    await mkdir(folder, { recursive: true });
    await writeFile(join(folder, `${this.engine}-${name}.png`), await this.driver.screenshot(), 'base64');
  }

  private async evaluate<T>(expression: string): Promise<T> {
    return JSON.parse(await this.driver.evaluate(`JSON.stringify(${expression})`));
  }
}
