import { App } from '../App';
import { type DeviceRecord, device } from './deviceBridge';
import { isChrome, isEdge, isFirefox, isIE, isMac, isSafari } from './userAgent';

/** Page dimensions and layout capabilities. */
export interface ClientMeasures {
  /** Whether `position: fixed` works. */
  readonly supportPosFix: boolean;
  /** Whether scroll bars take up layout space. */
  readonly supportScroll: boolean;
  deviceWidth: number;
  deviceHeight: number;
  viewType: 'tablet' | 'mobile';
  orientation: 'landscape' | 'portrait';
}

const browserTests = { isIE, isEdge, isFirefox, isChrome, isSafari, isMac };

export type ClientRecord = ClientMeasures & typeof browserTests & { platform: string };

declare module '../App' {
  interface Application {
    clientInfo: ClientRecord;
    isMobilePlatform?: boolean;
  }
}

declare module '../preferences/preferences' {
  interface Preferences {
    /** 3 if the client is supported, otherwise 0. */
    supportLevel?: number | string;
  }
}

const checkViewType = (): ClientMeasures['viewType'] =>
  Math.max(document.body.clientWidth, document.body.clientHeight) >= 681 ? 'tablet' : 'mobile';

const checkOrientation = (): ClientMeasures['orientation'] =>
  document.body.clientWidth > document.body.clientHeight ? 'landscape' : 'portrait';

export const deviceInfo = () => ({ isPhone: checkViewType() === 'mobile', isTablet: checkViewType() === 'tablet' });

export const ClientInfo = (): ClientMeasures => ({
  // worked out when asked for, since both tests lay out the page anew
  get supportPosFix() {
    return checkPositionFixed();
  },
  get supportScroll() {
    return checkOverflowScroll();
  },
  deviceWidth: document.body.clientWidth,
  deviceHeight: document.body.clientHeight,
  viewType: checkViewType(),
  orientation: checkOrientation(),
});

/** Tests `position: fixed` by briefly lengthening and scrolling the page. */
function checkPositionFixed(): boolean {
  const { body, scrollingElement } = document;
  const { height } = body.style;
  const offset = scrollingElement?.scrollTop ?? 0;
  const isFixed = tryOut('position:fixed;top:100px', (block) => {
    body.style.height = '3000px';
    scrollingElement?.scrollTo(0, 500);
    return block.getBoundingClientRect().top === 100;
  });
  body.style.height = height;
  scrollingElement?.scrollTo(0, offset);
  return isFixed;
}

/** Whether scroll bars take up layout space. */
const checkOverflowScroll = (): boolean =>
  tryOut(
    'position:absolute;top:-1000px;width:50px;height:50px;overflow:scroll',
    (block) => block.offsetWidth > block.clientWidth,
  );

function tryOut<T>(style: string, test: (block: HTMLElement) => T): T {
  const block = document.createElement('div');
  block.style.cssText = style;
  document.body.append(block);
  const result = test(block);
  block.remove();
  return result;
}

/** Sets `App.clientInfo` and adds the matching CSS classes to the body. */
export function discoverClientInfo(): void {
  const phone = device();
  const supportLevel = !phone || isSupported(phone) ? 3 : 0;
  App.clientInfo = Object.assign(ClientInfo(), browserTests, { platform: phone?.platform ?? 'browser' });
  App.setPref({ supportLevel });
  const { orientation, viewType } = App.clientInfo;
  document.body.classList.add(orientation, viewType, `support${supportLevel}`);
}

const oldestVersions: Record<string, number> = { Android: 4, iPhone: 5, iPad: 5, iOS: 5 };

const isSupported = ({ platform, version }: DeviceRecord) =>
  Number.parseInt(version, 10) >= (oldestVersions[platform] ?? Number.POSITIVE_INFINITY);

/** On phones and tablets, adds the operating system's CSS class to the body. */
export function setOSName(): void {
  const systems = { Android: 'os-android', iPad: 'os-ipad', iPhone: 'os-ios' };
  const found = Object.entries(systems).find(([name]) => navigator.userAgent.includes(name));
  if (!found) return;
  document.body.classList.add(found[1], 'mobile-platform');
  App.isMobilePlatform = true;
}
