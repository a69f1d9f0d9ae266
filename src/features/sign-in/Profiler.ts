/*
 * Adds a div of its own to the end of the body and draws a toggle button, a width handle and an
 * iframe in it. Clicks change only `isOpen` and `step`, and the next render derives the rest from
 * these.
 */
import { html } from 'lit-html';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { Presenter } from '#view/Presenter';
import './Profiler.css';

/** Developer tool: shows the service's request profiler in a side panel. */
export class Profiler extends Presenter {
  private isOpen = false;
  private step = 0;

  constructor() {
    super(document.body.appendChild(document.createElement('div')));
    this.stops.push(() => this.root.remove());
    this.mount();
  }

  protected template() {
    const widths = [500, 700, 900, 1100, 1300, 1500].filter((one) => one < document.documentElement.clientWidth);
    // In a 1000px window the choices are 500, 700 and 900, so step 3 wraps to 500. At 400px none
    // fits: the index is NaN, and the full window width applies.
    const width = widths[this.step % widths.length] ?? document.documentElement.clientWidth;
    const toggle = () => {
      this.isOpen = !this.isOpen;
      this.update();
    };
    const widen = () => {
      this.step++;
      this.update();
    };
    const address = this.isOpen ? MessagingAPI.getPerfProfilerUrl() : 'about:blank';
    const look = this.isOpen ? '' : 'hide';
    return html`
      <button class="prefprofiler-btn btn btn-normal" @click=${toggle}>perfprofiler</button>
      <button class="prefprofiler-drag ${look}" style="right: ${width - 4}px" aria-label="width" @click=${widen}></button>
      <iframe class="prefprofiler-view ${look}" style="width: ${width}px" title="perfprofiler" src=${address}></iframe>`;
  }
}
