import { html } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { ModuleNames } from '#app/routing/route';
import { hideReferrer } from '#base/html/hideReferrer';
import type { Html } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { inertFragment } from '#view/markup';
import { BodyFrame } from '#widgets/message-body/BodyFrame';
import type { DOZCompose } from '../draft/DOZCompose';

/** The read-only parent below the body. It is collapsed at first, and laid out only once it is opened. */
export class QuotedThread {
  private readonly body = document.createElement('div');
  private isExpanded = false;
  private shown: Html | undefined;

  constructor(private readonly compose: DOZCompose) {
    this.body.className = 'previous-thread-body panel-body';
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
    const { draft, mail } = this.compose;
    const { quote } = draft;
    if (!quote || !this.isExpanded || quote === this.shown) return;
    this.shown = quote;
    if (mail) mail.showQuote(quote, this.body);
    else {
      this.body.classList.add('msg-body');
      new BodyFrame(this.body).show(fragmentOf(quote));
    }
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
  const fragment = inertFragment(quote);
  hideReferrer(fragment);
  // Following a link must not replace the page, and the draft with it. One with a "/" would be a route.
  for (const link of fragment.querySelectorAll<HTMLAnchorElement>('[href]:not([href^="#"]), [href*="/"]')) {
    link.target = '_blank';
    link.rel = 'external noopener noreferrer';
  }
  return fragment;
}
