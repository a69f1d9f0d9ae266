import { App } from '#app/App';
import { getPortalInfo, portalSlice } from '#app/portal/portalInfo';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { tellUnloaded } from '#view/onRefusal';
import { ready } from '#view/ready';
import { PoweredByWidget } from '#widgets/branding/PoweredByWidget';

function mountPoweredBy(element: HTMLElement): () => void {
  const widget = new PoweredByWidget(element);
  return () => widget.destroy();
}

/**
 * Opens the main page on "launch:main:page:controller", which is published after each sign-in. The page's code is
 * loaded only then. Returns a function that stops the shell.
 */
export function startShell(): () => void {
  const shell = {};
  // The second selector is the slot in an empty list's placeholder.
  ready('poweredbywidget, .in-place > #poweredByContainer', mountPoweredBy);
  addSlices({ portal: portalSlice });
  vent.on('set:public:settings:permission', getPortalInfo, shell);
  let close: (() => void) | undefined;
  let requestId = 0;
  const open = async () => {
    const id = ++requestId;
    const [{ openMainPage, closeMainPage }] = await Promise.all([
      import('./main-page/openMainPage'),
      App.startFeatures(),
    ]);
    if (id !== requestId) return;
    close = closeMainPage;
    openMainPage();
  };
  vent.on(
    'launch:main:page:controller',
    () => open().catch((error) => tellUnloaded(error, { offlineBar: true })),
    shell,
  );
  // the maintenance or suspension notice replaces the main page, also one whose code is still loading
  const halt = () => {
    requestId++;
    close?.();
  };
  for (const event of ['show:maintenance:mode', 'show:suspended:mode'] as const) vent.on(event, halt, shell);

  const scan = async () => {
    const code = await import('./windows/WebCamScannerWindow').catch(tellUnloaded);
    if (code) new code.WebCamScannerWindow().show();
  };
  vent.on('click:scan:qr:code', scan, shell);

  let notice: { show(): void; close(): void } | undefined;
  const offerMove = async () => {
    if (!App.isAuth) return;
    const { MoveOfficeWindow, mayMoveMail } = await import('./windows/MoveOfficeWindow');
    if (!(await mayMoveMail())) return;
    notice?.close();
    notice = new MoveOfficeWindow();
    notice.show();
  };
  vent.on('app:services:loaded', offerMove, shell);

  return () => {
    vent.destroy(shell);
    notice?.close();
    halt();
  };
}
