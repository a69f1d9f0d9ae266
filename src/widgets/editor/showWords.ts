import { isVisible } from '#base/html/isVisible';
import { distance, flatten, isDark, isReadable } from '#view/colours';

/** Shows the words of a paste that begin left of the text, or have the colour of what lies behind them. */
export function showWords(pasted: HTMLElement[], text: HTMLElement): void {
  const shown = pasted.filter((element) => text.contains(element));
  const all = new Set<Element>(shown);
  const isOutermost = ({ parentElement }: Element) => !all.has(parentElement!);
  if (isVisible(text)) showStarts(shown.filter(isOutermost));
  showColours(
    shown.filter((element) => isOutermost(element) || element.matches(ownColours)),
    text,
  );
}

/** The room for the number of a list's item, in pixels. */
const markerSize = 24;

function leftOf(element: Element): number {
  const range = document.createRange();
  range.selectNode(element);
  let { left } = range.getBoundingClientRect();
  for (const item of element.querySelectorAll('li'))
    if (getComputedStyle(item).listStyleType !== 'none')
      left = Math.min(left, item.getBoundingClientRect().left - markerSize);
  return left;
}

/** Nobody can scroll to what begins left of the text. */
function showStarts(elements: HTMLElement[]): void {
  const margins = elements.map((element) => {
    const parent = element.parentElement!;
    const start = parent.getBoundingClientRect().left + parent.clientLeft - parent.scrollLeft;
    const missing = start + Number.parseFloat(getComputedStyle(parent).paddingLeft) - leftOf(element);
    const { display, marginLeft } = getComputedStyle(element);
    return missing >= 1 && display !== 'inline' ? Math.ceil(Number.parseFloat(marginLeft) + missing) : undefined;
  });
  for (const [index, margin] of margins.entries())
    if (margin !== undefined) elements[index]!.style.marginLeft = `${margin}px`;
}

/** Elements whose colours can differ from those of the element around them. */
const ownColours = '[style*=color i], [style*=background i], [bgcolor], [background]';

/** A chosen colour stays if it can be told from its background at all. Many programs write black where nobody chose one. */
const isSeen = (colour: string, background: string, ownColour: string): boolean =>
  colour === ownColour || colour === 'rgb(0, 0, 0)'
    ? isReadable(colour, background, 'shape')
    : distance(colour, background) > 60;

function showColours(elements: HTMLElement[], text: HTMLElement): void {
  const { color: ownColour } = getComputedStyle(text);
  // a letter is read on white; what a picture shows behind the words is not known
  const backgrounds = new Map<Element, string | undefined>([[text, 'white']]);
  const backgroundOf = (element: Element): string | undefined => {
    if (!backgrounds.has(element)) {
      const { backgroundColor, backgroundImage } = getComputedStyle(element);
      const behind = backgroundOf(element.parentElement!);
      backgrounds.set(element, behind && backgroundImage === 'none' ? flatten(backgroundColor, behind) : undefined);
    }
    return backgrounds.get(element);
  };
  const isUnseen = (element: HTMLElement) => {
    const background = backgroundOf(element);
    return background !== undefined && !isSeen(getComputedStyle(element).color, background, ownColour);
  };
  const rest = new Set(elements);
  let unseen = elements;
  while (unseen.length > 0) {
    // reads all before it changes any, and then again: what is within an element can have taken its new colour
    unseen = [...rest].filter(isUnseen);
    for (const element of unseen) {
      element.style.color = isDark(backgroundOf(element)!) ? 'white' : ownColour;
      rest.delete(element);
    }
  }
}
