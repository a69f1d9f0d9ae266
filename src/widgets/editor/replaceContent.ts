import type Squire from 'squire-rte';

function* nodesOf(root: Node): Generator<Node> {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) yield walker.currentNode;
}

/** An element counts as one sign, so that an empty paragraph has a place of its own. */
function signsOf(node: Node): string {
  if (node instanceof Text) return node.data;
  // the last line break of a block only keeps it editable
  return node.nodeName === 'BR' && !node.nextSibling ? '' : '\uFFFC';
}

const textOf = (root: Node): string => Array.from(nodesOf(root), signsOf).join('');

/** How many signs stand before the cursor. */
function placeOf(cursor: Range, root: Node): number {
  let place = 0;
  for (const node of nodesOf(root)) {
    if (cursor.comparePoint(node, 0) > 0) break;
    place += node === cursor.startContainer && node instanceof Text ? cursor.startOffset : signsOf(node).length;
  }
  return place;
}

function cursorAt(place: number, root: Node): Range {
  const cursor = document.createRange();
  let left = place;
  for (const node of nodesOf(root)) {
    const { length } = signsOf(node);
    if (left > length) left -= length;
    else if (length > 0) {
      if (node instanceof Text) cursor.setStart(node, left);
      else if (/^(BR|HR|IMG)$/.test(node.nodeName)) cursor.setStartAfter(node);
      else cursor.setStart(node, 0);
      break;
    }
  }
  cursor.collapse(true);
  return cursor;
}

/** Leaves the cursor at the words where it was, if they are still there. */
export function replaceContent(area: Squire, html: string): void {
  const root = area.getRoot();
  const cursor = area.getSelection();
  cursor.collapse(true);
  const [text, place] = [textOf(root), placeOf(cursor, root)];
  area.setHTML(html);
  const newText = textOf(root);
  const isSameBefore = newText.startsWith(text.slice(0, place));
  if (isSameBefore) area.setSelection(cursorAt(place, root));
  else if (newText.endsWith(text.slice(place))) area.setSelection(cursorAt(newText.length - text.length + place, root));
}
