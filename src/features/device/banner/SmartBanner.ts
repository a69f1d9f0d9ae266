import { html, render, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { setting } from '#app/settings';
import { Locale } from '#locale/Locale';
import { detectPlatform, pageIcon, type StorePlatform, storeLink } from './stores';
import './SmartBanner.css';

const cookies = { closed: 'smartbanner-closed', installed: 'smartbanner-installed' };

function defaultOptions() {
  const { BUTTON, IOS, ANDROID, WINDOWS, PRICE } = Locale.SMART_BANNER;
  return {
    /** The `code` of a row of `STORE_APPS`, which gives the title, the author and the icon. */
    ua: '',
    title: '',
    author: '',
    icon: '',
    /** Days that the banner stays away after it was closed, and after its button was used. */
    daysHidden: 5,
    daysReminder: 30,
    /** The region in the link to the iOS store. */
    appStoreLanguage: navigator.language?.slice(-2) || 'ca',
    button: BUTTON,
    store: { ios: IOS, android: ANDROID, windows: WINDOWS },
    price: { ios: PRICE.FREE, android: PRICE.FREE, windows: PRICE.FREE },
    /** Replaces the platform in the banner's class name. */
    theme: '',
    /** Replaces the detected platform. */
    force: '' as StorePlatform | '',
  };
}
export type SmartBannerOptions = ReturnType<typeof defaultOptions>;

/** Invites the user of a phone's browser to install the app. Shows itself on creation, unless it is not wanted. */
export class SmartBanner {
  private readonly options: SmartBannerOptions;
  private readonly element = document.createElement('aside');

  constructor(options: Partial<SmartBannerOptions> = {}) {
    this.options = { ...defaultOptions(), ...options, ...brandOptions(options.ua) };
    const { force, appStoreLanguage, theme, icon } = this.options;
    const platform = force || detectPlatform();
    const link = platform && isWanted() && storeLink(platform, appStoreLanguage);
    if (!link) return;

    this.element.className = `smartbanner smartbanner-${theme || platform}`;
    render(this.template(platform, link), this.element);
    this.showIcon(icon || pageIcon(platform));
    document.body.append(this.element);
    this.show();
  }

  show(): void {
    document.documentElement.classList.add('smartbanner-show');
  }

  hide(): void {
    document.documentElement.classList.remove('smartbanner-show');
  }

  close(): void {
    this.hide();
    setCookie(cookies.closed, this.options.daysHidden);
  }

  install(): void {
    this.hide();
    setCookie(cookies.installed, this.options.daysReminder);
  }

  destroy(): void {
    this.hide();
    this.element.remove();
  }

  private template(platform: StorePlatform, link: string): TemplateResult {
    const { title, author, price, store, button } = this.options;
    return html`
      <button class="smartbanner-close actionbtn only-icon icon-close" @click=${() => this.close()}>
        <span>${Locale.Popup.CLOSE}</span>
      </button>
      <span class="smartbanner-icon" hidden></span>
      <div class="smartbanner-info">
        <div class="smartbanner-title">${title}</div>
        <div>${author}</div>
        <div>${price[platform]} - ${store[platform]}</div>
      </div>
      <a class="smartbanner-button btn btn-primary" href=${link} target="_blank" rel="noopener" @click=${() => this.install()}>
        <span class="smartbanner-button-text">${button}</span>
      </a>`;
  }

  private showIcon(address: string | undefined): void {
    if (!address) return;
    const icon = this.element.querySelector<HTMLElement>('.smartbanner-icon')!;
    icon.style.backgroundImage = `url("${CSS.escape(address)}")`;
    icon.hidden = false;
  }
}

function brandOptions(code: string | undefined): Partial<SmartBannerOptions> {
  const brand = setting('STORE_APPS')?.find((app) => app.code === code);
  if (!brand) return {};
  const { title, author, icon } = brand;
  return { title, author, ...(icon && { icon: `/images/brands/${encodeURIComponent(icon)}` }) };
}

function isWanted(): boolean {
  const isOnHomeScreen =
    (navigator as { standalone?: boolean }).standalone || matchMedia('(display-mode: standalone)').matches;
  return !isOnHomeScreen && !Object.values(cookies).some((name) => name in App.getCookie());
}

function setCookie(name: string, days: number): void {
  // In another site's frame, browsers drop a cookie without these attributes. They need https.
  const crossSite = location.protocol === 'https:' ? '; SameSite=None; Secure; Partitioned' : '';
  // biome-ignore lint/suspicious/noDocumentCookie: the Cookie Store API is newer than the supported browsers
  document.cookie = `${name}=true; path=/; max-age=${days * 86_400}${crossSite}`;
}
