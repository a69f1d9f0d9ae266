import { App } from '#app/App';
import type { Device, SharedFile } from '#app/platform/Device';
import { Folders, isComposition, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { decodeText } from '#base/decodeText';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { devicePlatform, type Intent, shell } from './plugins';

interface SharedItem {
  address: string;
  /** Replaces the file's own name. */
  name?: string;
}

/** The result of one share. */
interface Batch {
  files: SharedFile[];
  unreadableNames: string[];
}

/** Android reports the launch intent at every page load. This key of `sessionStorage` says that it has been used. */
const launchIntentKey = 'launchIntentTaken';

/** Receives the files that other apps share into this one, and hands them to a compose screen through `tempFiles`. */
export class SharedFiles {
  /** The last share, while there is no main page to take it. */
  private waiting: Batch | undefined;

  constructor(private readonly device: Pick<Device, 'tempFiles' | 'pausing'>) {
    vent.on('app:on:route', this.handOver, this);
    if (devicePlatform() === 'android') this.listenToIntents();
    else shell.handleOpenURL = (address) => void this.receive([{ address }]);
  }

  destroy(): void {
    vent.destroy(this);
    shell.handleOpenURL = undefined;
  }

  private listenToIntents(): void {
    const onIntent = ({ clipItems }: Intent) => {
      const items = (clipItems ?? []).filter(({ uri }) => uri);
      if (items.length > 0)
        void this.receive(items.map(({ uri, extension }) => ({ address: uri, name: nameOf(uri, extension) })));
    };
    const plugin = shell.plugins?.intent;
    plugin?.setNewIntentHandler(onIntent);
    if (!sessionStorage.getItem(launchIntentKey))
      plugin?.getCordovaIntent(onIntent, () => App.log('The launch intent could not be read.'));
  }

  private async receive(items: SharedItem[]): Promise<void> {
    // Otherwise the resume that follows a long pause would restart the application and lose the share.
    this.device.pausing = false;
    const files = await Promise.all(items.map((item) => handleFileUrl(item).catch(() => undefined)));
    this.waiting = {
      files: files.filter((file) => file !== undefined),
      unreadableNames: items.filter((_, index) => !files[index]).map(({ address, name }) => name ?? nameOf(address)),
    };
    this.handOver();
  }

  private handOver(): void {
    if (!this.waiting || !App.Globals.route) return;
    const { files, unreadableNames } = this.waiting;
    this.waiting = undefined;
    // Not noted earlier, so that a share survives the page loads of a single sign-on.
    sessionStorage.setItem(launchIntentKey, 'true');
    if (files.length > 0) this.attach(files);
    if (unreadableNames.length > 0)
      vent.pub('alert:event', {
        title: Locale.Trackleaf.ATTACHMENTS_SECURE_EMAIL_DISABLE.TITLE,
        text: fill(Locale.Trackleaf.SHARED_FILES_UNREADABLE, { '{names}': unreadableNames.join(', ') }),
      });
  }

  private attach(files: SharedFile[]): void {
    if (isComposition(App.Globals.route ?? {})) {
      // A compose screen that is still loading has not taken the previous share yet.
      this.device.tempFiles = [...(this.device.tempFiles ?? []), ...files];
      vent.pub('add:attachment:from:app');
      return;
    }
    this.device.tempFiles = files;
    const module = ModuleNames.Messages;
    App.setRoute({ action: null, guid: null, subAction: null });
    App.setRoute({ module, folder: Folders[module]?.byName.Inbox, action: ModuleAction.Compose });
  }
}

async function handleFileUrl({ address, name }: SharedItem): Promise<SharedFile> {
  const file = await new Promise<SharedFile>((resolve, reject) => {
    if (shell.resolveLocalFileSystemURL)
      shell.resolveLocalFileSystemURL(address, (entry) => entry.file(resolve, reject), reject);
    else reject(new Error('There is no file plugin.'));
  });
  if (name) file.customFileName = name;
  return file;
}

function nameOf(address: string, extension?: string): string {
  const path = decodeText(address.slice(address.lastIndexOf('/') + 1));
  // Android encodes the whole path of a document into one segment of its address.
  const name = path.slice(path.lastIndexOf('/') + 1);
  const needsExtension = extension && !name.toLowerCase().endsWith(`.${extension.toLowerCase()}`);
  return needsExtension ? `${name}.${extension}` : name;
}
