import { html, render, type TemplateResult } from 'lit-html';
import icon from './favicon_dev.png?no-inline';
import type { LocalSettings } from './localSettings';

export function showDevelopmentIcon(): void {
  document.querySelector<HTMLLinkElement>('#favicon')!.href = icon;
}

export function showPartner(header: HTMLElement, partner: LocalSettings['partner']): void {
  if (!partner) return;
  replaceBranding(
    header,
    html`
      <img class="penIcon" src=${partner.icon} style="inline-size: 47px; block-size: 47px" alt="">
      <span class="portal-name">${partner.name}</span>
      <img src=${partner.poweredByImage} height="18" alt="">`,
  );
}

export function showCustomer(header: HTMLElement, customer: LocalSettings['customer']): void {
  if (!customer) return;
  replaceBranding(
    header,
    html`
      <img class="penIcon" src=${customer.icon} alt="">
      <img class="penBanner" src=${customer.banner} alt="">
      <span>${customer.title}</span>
      <small>${customer.userAddress}</small>`,
  );
}

/** The header's own link is hidden and not edited, because its presenter goes on rendering into it. */
function replaceBranding(header: HTMLElement, content: TemplateResult): void {
  for (const link of header.querySelectorAll('a')) link.style.display = 'none';
  const link = document.createElement('a');
  render(content, link);
  header.prepend(link);
}
