import { html, type TemplateResult } from 'lit-html';
import './spinner.css';

/** A small spinner, with a text if one is given. */
export const spinner = (text = ''): TemplateResult => html`<span class="campaign-spinner" role="status">${text}</span>`;
