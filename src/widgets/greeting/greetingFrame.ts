import { html, type TemplateResult } from 'lit-html';
import { store } from '#app/store';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import './greetingFrame.css';

/** The page around a task that takes the whole item column: today's date and a greeting, then `content`. */
export function greetingFrame(content: unknown): TemplateResult {
  return html`
    <div class="greeting-frame wide">
      <header>
        <p class="date">${dateUtils.getWeekdayAndDate(new Date())}</p>
        <p class="greeting">${Locale.Glowhall.GREETING}${store.getState().portal.firstName}</p>
      </header>
      <div class="content">${content}</div>
    </div>`;
}
