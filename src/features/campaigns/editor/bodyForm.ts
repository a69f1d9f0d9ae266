import { RichEditorController } from '#widgets/editor/RichEditorController';

/** A body as the editor writes it. The stored one can mean the same in other words. */
export function bodyForm(content: string): string {
  const copy = new RichEditorController({ target: document.createElement('div'), content, tools: [] });
  const form = copy.getContent();
  copy.destroy();
  return form;
}
