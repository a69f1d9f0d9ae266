import { html, type TemplateResult } from 'lit-html';

/** The button that opens and closes a folder with others inside it. */
export const folderToggle = (name: string, isOpen: boolean, onClick: () => void): TemplateResult => html`
  <button
    class="folder-toggle ${isOpen ? 'icon-minus-alt' : 'icon-plus'}"
    aria-label=${name}
    aria-expanded=${isOpen}
    @click=${onClick}
  ></button>`;
