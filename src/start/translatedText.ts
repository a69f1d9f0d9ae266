/**
 * A browser's translator puts a `<font>` element in place of each text node. lit-html writes a changed text into the
 * `data` of the node that it finds there, so the text replaces that element.
 */
export function updateTranslatedText(): void {
  Object.defineProperty(HTMLFontElement.prototype, 'data', {
    set(this: HTMLFontElement, text: string) {
      this.replaceWith(text);
    },
  });
}
