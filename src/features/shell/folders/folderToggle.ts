import { html, type TemplateResult } from 'lit-html';

/** The button that expands or collapses a folder's subfolders. */
export const folderToggle = (name: string, isOpen: boolean, onClick: () => void): TemplateResult => html`
  <button
    class="folder-toggle ${isOpen ? 'icon-minus-alt' : 'icon-plus'}"
    aria-label=${name}
    aria-expanded=${isOpen}
    @click=${onClick}
  ></button>`;
