import { Locale } from '#locale/Locale';
import { createIFrameMessageViewer, type IFrameMessageViewer } from '#widgets/message-body/IFrameMessageViewer';
import type { Notes } from './Meeting';

/** Keeps the frame of a meeting's notes while the page around it is rendered again. */
export class NotesFrame {
  /** For a description list. Empty without notes. */
  readonly element = Object.assign(document.createElement('dd'), { className: 'notes' });
  private content: string | undefined;
  private viewer: IFrameMessageViewer | undefined;

  show(notes: Notes | undefined): void {
    if (notes?.content === this.content) return;
    this.destroy();
    this.content = notes?.content;
    const options = { title: Locale.Calendar.SUBTITLE.NOTES, tags: notes?.tags };
    this.viewer = notes && createIFrameMessageViewer(notes, this.element, options);
  }

  destroy(): void {
    this.viewer?.destroy();
  }
}
