import { html, type TemplateResult } from 'lit-html';

/** The panel beside the form on every sign-in page. */
export const sidePanel = (content: TemplateResult): TemplateResult => html`
  <aside class="login-detail">
    <div>${content}</div>
    <poweredbywidget class="poweredBy"></poweredbywidget>
  </aside>`;
