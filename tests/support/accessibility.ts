import axe from 'axe-core';
import type { Frame, Page } from 'playwright-core';

/** One line for each rule of axe that the page violates: `expect(await axeViolations(page)).toEqual([])`. */
export async function axeViolations(page: Page | Frame): Promise<string[]> {
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate(async () => {
    // Contrast would be measured wrongly in the middle of a fade.
    const finite = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations !== Infinity);
    await Promise.allSettled(finite.filter(({ playState }) => playState === 'running').map(({ finished }) => finished));
    return (window as unknown as { axe: typeof axe }).axe.run();
  });
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html.slice(0, 120)).join(' | ')}`);
}
