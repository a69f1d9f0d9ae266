import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { run } from 'axe-core';
import type { Frame, Page } from 'playwright-core';

const source = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** One line for each rule of axe that the page violates: `expect(await axeViolations(page)).toEqual([])`. */
export async function axeViolations(page: Page | Frame): Promise<string[]> {
  if (!(await page.evaluate("'axe' in window"))) await page.evaluate(source);
  const violations = await page.evaluate(async () => {
    // Contrast would be measured wrongly in the middle of a fade.
    const finite = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations !== Infinity);
    await Promise.allSettled(finite.filter(({ playState }) => playState === 'running').map(({ finished }) => finished));
    const { axe } = window as unknown as { axe: { run: typeof run } };
    // By default it leaves one rule of WCAG 2.2 off, and describes each element that passed, which takes longer than the checks.
    return (await axe.run({ resultTypes: ['violations'], rules: { 'target-size': { enabled: true } } })).violations;
  });
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html.slice(0, 120)).join(' | ')}`);
}
