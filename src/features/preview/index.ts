import { App, provide } from '#app/App';
import { ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Discovery } from '#service/portal/Discovery';
import { registerModule } from '#view/modules';
import { type Notices, tellUnloaded } from '#view/onRefusal';
import type { AttachmentPreviewController } from './AttachmentPreviewController';
import { checkReauth, reauthCall } from './signing/reauthentication';

declare module '#app/App' {
  interface Application {
    /** Resumes the action for which the user has left the page to re-authenticate. */
    checkReauth(): void;
    attachmentPreviewController: {
      isPreviewShowing(): boolean;
      /** A question would now disturb the user, or be answered by what they are typing. */
      isOccupied(): boolean;
    };
  }
}

interface Task {
  run(controller: AttachmentPreviewController): void;
  /** Lets the requester open the file again once the connection is back. */
  onLost?: (() => void) | undefined;
}

/** Listens for preview requests, and loads the preview with the first one. Returns a function that stops it. */
export function startPreview(): () => void {
  let controller: AttachmentPreviewController | undefined;
  let isStopped = false;
  /** What was asked for while the code loads. */
  const waiting: Task[] = [];
  const dropWaiting = () => waiting.splice(0);

  async function load(notices?: Notices): Promise<AttachmentPreviewController | undefined> {
    const code = await import('./AttachmentPreviewController').catch((error) => tellUnloaded(error, notices));
    if (!code || isStopped) return undefined;
    controller ??= new code.AttachmentPreviewController();
    return controller;
  }

  async function run(task: Task['run'], onLost?: Task['onLost']): Promise<void> {
    if (controller) return task(controller);
    waiting.push({ run: task, onLost });
    const loaded = await load({ offlineBar: onLost !== undefined });
    // the file's tile is marked as open already
    if (!loaded) vent.pub('pdfviewer:removed');
    for (const next of dropWaiting())
      if (loaded) next.run(loaded);
      else next.onLost?.();
  }

  registerModule(ModuleNames.ESignatures, {
    items: { [ModuleAction.Audit]: async () => (await import('./audit/DocumentAuditHolder')).DocumentAuditHolder },
  });

  const context = {
    isPreviewShowing: () => controller?.preview?.view.isPreviewShowing ?? false,
    isOccupied: () => controller?.preview?.isOccupied ?? false,
  };
  provide({ attachmentPreviewController: context, checkReauth });
  Discovery.reauthCall = reauthCall;
  vent.on(
    'view:attachment',
    (request, onShown) => {
      const { route } = App.Globals;
      void run((one) => one.onViewAttachment(request, onShown, route), request.onLost);
    },
    context,
  );
  vent.on(
    'view:attachment:unpreviewable',
    (file, click, download) => run((one) => one.onViewUnPreviewableAttachment(file, () => download(click))),
    context,
  );
  vent.on('message:list:attachment:print', () => run((one) => one.printNext()), context);
  // Not through `run`: a close while the code loads must not drop a signature.
  vent.on('sign:document:reauth', async (guid, name) => (await load())?.reauthSign(guid, name), context);
  vent.on('pdfviewer:close', dropWaiting, context);
  vent.on('file:view:close', dropWaiting, context);
  return () => {
    isStopped = true;
    vent.destroy(context);
    controller?.destroy();
  };
}
