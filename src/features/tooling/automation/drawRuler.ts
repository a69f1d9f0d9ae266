import { html, render } from 'lit-html';
import './ruler.css';

/** Lays two rules over the page, with a mark at each breakpoint. */
export function drawRuler(): void {
  const marks = ['phone', 'tablet', 'laptop', 'desktop'].map((size) => html`<span class=${size}>${size}</span>`);
  const ruler = document.createElement('div');
  ruler.className = 'responsive-ruler';
  render(html`<div class="horizontal">${marks}</div><div class="vertical">${marks}</div>`, ruler);
  document.body.append(ruler);
}
