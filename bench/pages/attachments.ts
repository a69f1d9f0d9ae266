// The page for bench/attachments.ts: an expanded list of 200 uploads.
import '../../src/view/styles/index.css';
import { vent } from '#base/bus';
import { startFiles } from '#features/files/index';
import { useEnglish } from '#locale/testing/useEnglish';
import { addAttachments, showAllAttachments } from '#model/files/attachmentsInfo';
import { AttachmentsListPresenter } from '#widgets/files/AttachmentsListPresenter';
import { routes, useWorld } from '#widgets/files/testing/fileWorld';

declare global {
  interface Window {
    /** Sets the first tile's progress, and resolves after the paint. */
    showProgress(way: 'event' | 'byHand', percent: number): Promise<void>;
  }
}

useEnglish();
useWorld({ route: routes.compose });
startFiles();
showAllAttachments(true);
const scan = (_: unknown, index: number) => ({
  dataFileGuid: crypto.randomUUID(),
  fileName: `Scan ${index}.pdf`,
  fileSize: 1e6,
});
addAttachments(Array.from({ length: 200 }, scan));

const root = document.querySelector<HTMLElement>('#list')!;
new AttachmentsListPresenter(root, { isComposeMode: true });
/**
 * The tiles must be in the document as soon as the constructor returns, since nothing is awaited
 * before this lookup. The uploads get random guids on each load, so the guid is read back from the
 * markup.
 */
const guid = root.querySelector('.attachment')!.getAttribute('guid')!;
/**
 * The bar is looked up once, so `byHand` reaches the visible tile only as long as the list keeps
 * this very element.
 */
const bar = root.querySelector<HTMLElement>('.progress > span')!;

window.showProgress = async (way, percent) => {
  // `percent` runs from 0 to 100, but the event carries a fraction: 40 is published as 0.4.
  if (way === 'event') vent.pub('attachment:progress', { guid, value: percent / 100, currentBytes: 0 });
  else bar.style.inlineSize = `${percent}%`;
  // The timer is set inside the frame callback, so it fires after that frame's rendering.
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
};
