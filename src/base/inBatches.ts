/** Collects the items of calls that follow each other without a pause, and hands them over as one list. */
export function inBatches<Item>(handle: (items: Item[]) => void): (item: Item) => void {
  const waiting: Item[] = [];
  return (item) => {
    if (waiting.push(item) === 1) setTimeout(() => handle(waiting.splice(0)));
  };
}
