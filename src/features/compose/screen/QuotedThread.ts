import { html } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { ModuleNames } from '#app/routing/route';
import type { Html } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { BodyFrame } from '#widgets/message-body/BodyFrame';
import { messageBody } from '#widgets/message-body/messageBody';
import type { DOZCompose } from '../draft/DOZCompose';

/**
 * The read-only parent below the body, as the recipients will see it. It is collapsed at first, and laid out only once it
 * is opened.
 */
export class QuotedThread {
  private readonly body = document.createElement('div');
  private isExpanded = false;
  private shown: Html | undefined;

  constructor(private readonly compose: DOZCompose) {
    this.body.className = 'previous-thread-body panel-body msg-body';
  }

  template() {
    const { isExpanded } = this;
    return html`
      <section class="previous-thread previous-thread-table panel collapsible ${classMap({ collapsed: !isExpanded, hide: !this.compose.draft.quote })}">
        <h3 class="panel-header">
          <button class="previous-thread-txt" aria-expanded=${isExpanded} @click=${() => this.onThreadHeader()}>${this.title}</button>
        </h3>
        ${this.body}
      </section>`;
  }

  showQuote(): void {
    const { quote } = this.compose.draft;
    if (!quote || !this.isExpanded || quote === this.shown) return;
    this.shown = quote;
    new BodyFrame(this.body).show(fragmentOf(quote));
  }

  private get title(): string {
    const { Compose } = Locale;
    if (this.compose.route.module === ModuleNames.Messages)
      return this.isExpanded ? Compose.ORIGINAL_MESSAGE : Compose.VIEW_ORIGINAL_MESSAGE;
    return this.isExpanded ? Compose.ORIGINAL_UNSECURE_MESSAGE : Compose.VIEW_ORIGINAL_UNSECURE_MESSAGE;
  }

  private onThreadHeader(): void {
    this.isExpanded = !this.isExpanded;
    this.compose.screen.update();
  }
}

function fragmentOf(quote: Html): DocumentFragment {
  const fragment = messageBody(quote, { isPlainText: false });
  // a route of ours must not replace the page, and the draft with it
  for (const link of fragment.querySelectorAll<HTMLAnchorElement>('[href^="#"][href*="/"]')) link.target = '_blank';
  return fragment;
}
