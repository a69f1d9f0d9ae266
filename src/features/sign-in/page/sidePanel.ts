import { html, type TemplateResult } from 'lit-html';

/** Stands beside the form of every page of the sign-in. */
export const sidePanel = (content: TemplateResult): TemplateResult => html`
  <aside class="login-detail">
    <div>${content}</div>
    <poweredbywidget class="poweredBy"></poweredbywidget>
  </aside>`;
