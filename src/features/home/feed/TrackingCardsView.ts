import { html, nothing, type TemplateResult } from 'lit-html';
import { classMap } from 'lit-html/directives/class-map.js';
import { repeat } from 'lit-html/directives/repeat.js';
import { store } from '#app/store';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { extensionOf } from '#model/files/fileLook';
import { countText } from '#model/tracking/counts';
import { tooltip } from '#view/tooltips/tooltip';
import { iconLetters } from '#widgets/files/fileIcon';
import { progressBar } from '#widgets/message-tile/trackingDetails';
import { eventWord, statusWord, tooltipTitle } from './cardTexts';
import type { GlowhallCard } from './GlowhallCard';

export interface CardHandlers {
  open(card: GlowhallCard): void;
  recall(card: GlowhallCard): void;
  clear(card: GlowhallCard): void;
}

interface CardsLook {
  isRows: boolean;
  /** The key of the card that has just arrived. */
  highlighted?: string | undefined;
}

/** Draws the feed's cards. */
export class TrackingCardsView {
  constructor(private readonly handlers: CardHandlers) {}

  template(cards: GlowhallCard[], { isRows, highlighted }: CardsLook): TemplateResult {
    const { DATE, USER, NAME, INTERACTION, ACTION } = Locale.Glowhall.COLUMNS;
    return html`
      <div id="recent-tracking-cards" class="recent-tracking-cards ${isRows ? '' : 'card-mode'}">
        <div class="recent-tracking-card list-header-row">
          ${[DATE, USER, NAME, INTERACTION, ACTION].map((title) => html`<span>${title}</span>`)}
        </div>
        ${repeat(
          cards,
          ({ key }) => key,
          (card) => this.card(card, !isRows && card.key === highlighted),
        )}
      </div>`;
  }

  private card(card: GlowhallCard, isNew: boolean): TemplateResult {
    const { CLEAR, RECALL } = Locale.Glowhall.CARD;
    const summary = card.trackingSummary;
    const states = {
      renotify: card.isRenotify,
      'received-message': card.isReceivedMessage,
      unread: card.isUnread,
      esigned: card.isEsigned,
      esignable: card.isEsignable,
      'esign-declined': card.isEsignDeclined,
      'new-card': isNew,
    };
    return html`
      <article class="recent-tracking-card ${classMap(states)}" data-type=${card.trackingType} data-guid=${card.guid}
        aria-label=${card.name} @click=${(event: Event) => this.onClick(event, card)}>
        <p class="action-icon line ${card.icon} ${card.trackingType}" ${eventTooltip(card)}>${eventWord(card)}</p>
        <time datetime=${dateUtils.toISO(card.date)}>${dateUtils.getShortDate(card.date)}</time>
        <h3 class="line">${card.isUnread ? hidden(Locale.Message.UNREAD) : nothing} ${card.contactName}</h3>
        <p class="item-name line">${card.name}</p>
        <div class="card-foot">
          <div class="card-item">
            ${itemIcons(card)}
            ${
              summary
                ? html`${counted(card)} <span class="tracking-summary">${countText(summary.count, summary.total)} ${progressBar(summary.count, summary.total)}</span>`
                : nothing
            }
          </div>
          <div class="card-actions">
            <button class="btn action-btn ${card.isEsignable ? 'btn-primary' : 'actionbtn'}">${actionLabel(card)}</button>
            ${card.isRecallable ? html`<button class="btn actionbtn recall-btn">${RECALL}</button>` : nothing}
            <button class="actionbtn only-icon clear-btn icon-close"><span>${CLEAR}</span></button>
          </div>
        </div>
      </article>`;
  }

  private onClick(event: Event, card: GlowhallCard): void {
    const target = event.target as Element;
    if (target.closest('.clear-btn')) this.handlers.clear(card);
    else if (target.closest('.recall-btn')) this.handlers.recall(card);
    else this.handlers.open(card);
  }
}

const hidden = (text: string) => html`<span class="visually-hidden">${text}</span>`;
const counted = ({ itemType }: GlowhallCard) =>
  hidden(itemType === 'message' ? `${Locale.Tracking.RETRIEVED}:` : Locale.FileList.TRACKING);

function eventTooltip(card: GlowhallCard) {
  const title = tooltipTitle(card);
  const content = () => html`<div class="tl-tool-tip ${statusWord(card)}"><p>${title}</p></div>`;
  return tooltip(title ? { content, theme: 'trackleaf-tool-tip tracking-tool-tip', maxWidth: 280 } : undefined);
}

function actionLabel({ isEsignable, isRenotify }: GlowhallCard): string {
  const { SIGN, RENOTIFY, VIEW } = Locale.Glowhall.CARD;
  if (isEsignable) return SIGN;
  return isRenotify ? RENOTIFY : VIEW;
}

function itemIcons({ itemType, fileIcon, name, attachments }: GlowhallCard): TemplateResult {
  const count =
    attachments.length > 0
      ? html`<span class="icon-attachment">${attachments.length} ${hidden(Locale.Message.SECURE_ATTACHMENTS)}</span>`
      : nothing;
  return html`${itemIcon(itemType, fileIcon, name)} ${count}`;
}

/** The portal's icon for a message, the file type's icon for a file or document. */
export function itemIcon(itemType: GlowhallCard['itemType'], fileIcon: string, name: string): TemplateResult {
  if (itemType !== 'message') {
    const letters = iconLetters(fileIcon, extensionOf(name));
    return html`<span class="file-icon ${fileIcon} ${itemType === 'esignature' ? 'esignable' : ''}">${letters}</span>`;
  }
  const { penIcon } = store.getState().portal;
  return penIcon
    ? html`<img src=${penIcon} width="18" height="18" alt="">`
    : html`<span class="icon-secure-email"></span>`;
}

export const placeholderCards = (): TemplateResult => html`
  <div class="recent-tracking-cards card-mode" aria-busy="true">
    ${Array.from({ length: 10 }, () => html`<div class="recent-tracking-card placeholder"></div>`)}
  </div>`;
