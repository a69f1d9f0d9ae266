import { App } from '#app/App';
import { isFirefox, isSafari } from '#app/platform/userAgent';
import { Folders, ModuleAction, type ModuleLetter, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Latest } from '#base/Latest';
import { isDocument } from '#model/files/fileLook';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { BaseController } from '#view/BaseController';
import type { NoticeRecord } from './events';

const maxNotifications = 9;

/** Shows desktop notifications, and opens the related item when one is clicked. */
export class DesktopNotices extends BaseController {
  private count = 0;
  /** The item of the last notice that was clicked, until it or anything else opens. */
  private readonly opening = new Latest();

  constructor() {
    super();
    vent.on('app:on:route', () => this.opening.stop(), this);
    vent.on('notify:event', this.onNotify, this);
    this.stops.push(() => document.removeEventListener('click', ask, true));
  }

  private async onNotify(notice: NoticeRecord): Promise<void> {
    const { title, message, icon } = notice;
    const { loggedIn, penImage } = App.getPref();
    // mobile browsers reject notifications from a page, and Edge rejects them from an extension
    const isUnsupported = App.platformInfo.isMobile || (App.mode === 'chrome' && App.clientInfo.isEdge());
    if (!loggedIn || isUnsupported || !title || !message || !('Notification' in globalThis)) return;
    const permission = await Notification.requestPermission();
    if (permission === 'default' && (isFirefox() || isSafari()))
      document.addEventListener('click', ask, { capture: true, once: true });
    if (permission !== 'granted' || this.count >= maxNotifications) return;

    const shown = new Notification(title, { body: message, icon: icon || penImage || '' });
    this.count += 1;
    shown.onclose = () => {
      this.count -= 1;
    };
    shown.onclick = () => {
      window.focus();
      open(notice, this.opening.begin());
    };
    // in the desktop app, notifications stay until the user closes them
    if (!App.isElectron) setTimeout(() => shown.close(), 5000);
  }
}

/** Firefox and Safari show the question only within a click. */
function ask(): void {
  void Notification.requestPermission();
}

function open({ type, guid }: NoticeRecord, signal: AbortSignal): void {
  if (type === 'message') openItem(ModuleNames.Messages, guid);
  else if (type === 'sentbox') openItem(ModuleNames.Messages, guid, 'Sent');
  else if (type === 'attachment' && guid)
    ServiceAttachment.getAttachmentDetails({ guid }, (file) => {
      if (file.responseStatus || signal.aborted) return;
      openItem(isDocument(file) ? ModuleNames.ESignatures : ModuleNames.Files, guid);
      setTimeout(() => vent.pub('hide:main:page:loader'), 1000);
    });
}

function openItem(module: ModuleLetter, guid: string | undefined, folder = Folders[module]?.default): void {
  App.setRoute({ module, folder: Folders[module]?.byName[folder ?? ''], action: ModuleAction.View, guid });
}
