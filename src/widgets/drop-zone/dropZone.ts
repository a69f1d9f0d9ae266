import { html, type TemplateResult } from 'lit-html';
import { droppedFiles } from './droppedFiles';
import './dropZone.css';

interface DropZone {
  title: string;
  hint: string;
  multiple?: boolean;
  className?: string;
  /** `files` is empty if something else was dropped, such as text or a folder. */
  onFiles(files: File[], source: 'chooser' | 'drop'): void;
}

/** A large area that takes dropped files, and opens the file chooser on a click or a key. */
export function dropZone({ title, hint, multiple = false, className = '', onFiles }: DropZone): TemplateResult {
  const onDrop = (event: DragEvent) => {
    takeOver(event);
    onFiles(droppedFiles(event), 'drop');
  };
  const onChoose = (event: Event) => {
    const input = event.target as HTMLInputElement;
    onFiles([...(input.files ?? [])], 'chooser');
    // so that choosing the same file again is a change too
    input.value = '';
  };
  return html`
    <label class="drop-zone ${className}" @dragover=${takeOver} @drop=${onDrop}>
      <b>${title}</b>
      <span>${hint}</span>
      <input type="file" ?multiple=${multiple} @change=${onChoose}>
    </label>`;
}

function takeOver(event: DragEvent): void {
  event.preventDefault();
  event.stopPropagation();
}
