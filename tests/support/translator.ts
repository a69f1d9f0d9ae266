import type { Page } from 'playwright-core';

/**
 * Does to a page what a browser's translator does, also after a reload: it puts `<font>` elements in place of the text,
 * also of later text. Its translation ends with a zero-width space, which locators ignore: a comparison of texts
 * shows where it gets into what is stored.
 */
export async function translate(page: Page): Promise<void> {
  await page.addInitScript(startTranslator);
  await page.evaluate(startTranslator);
}

/** A text that was read from a translated page, as the application has written it. */
export const original = (text: string): string => text.replaceAll('\u200b', '');

/** Runs in the page. */
function startTranslator(): void {
  const untranslated = 'script, style, textarea, select, svg, [translate=no], .notranslate';
  const translated = new WeakSet<Node>();

  function translateText(text: Text): void {
    if (translated.has(text) || !/\p{L}/u.test(text.data) || text.parentElement?.closest(untranslated)) return;
    const [outer, inner] = [document.createElement('font'), document.createElement('font')];
    inner.append(`${text.data}\u200b`);
    translated.add(inner.firstChild!);
    outer.append(inner);
    text.replaceWith(outer);
  }

  setInterval(() => {
    if (!document.body) return;
    const texts: Text[] = [];
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (walker.nextNode()) texts.push(walker.currentNode as Text);
    texts.forEach(translateText);
  }, 100);
}
