/*
 * Renders the list view with a single document and checks what a click on its tile does and what
 * its tracking details show. Each test calls `list` first, which sets up the portal, the row and
 * the mounted view. Effects are observed from outside: alerts and counts on the bus, the route
 * through a stubbed `setRoute`, and other windows through a spy on `window.open`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { addSlices } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { Locale } from '#locale/Locale';
import { fakeFile, fakePortal, PETRA } from '#model/testing/fakePortal';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { EsignatureListView } from './EsignatureListView';
import { itemRefactor } from './esignatureRow';

let view: EsignatureListView;

/** Lists one document on a phone, where a document of more than 10 bytes is too large to preview. */
function list(
  fields: Partial<AttachmentRecord> = {},
  { isFileViewInAppDisabled = false, moduleDisabled = false } = {},
) {
  // Has to run before the row is built and the view is created, since both depend on the portal's
  // permissions and the user.
  fakePortal({
    route: { module: 'd', folder: 'a' },
    permissions: { isFileViewInAppDisabled },
    platform: { isMobile: true },
  });
  // Replaces only the limit for PDF files and keeps the others. The default size of 1 byte is
  // below it, while the 11 bytes used in one case are above.
  App.Globals.forceDownloadFileSize = { ...App.Globals.forceDownloadFileSize, pdf: 10 };
  const row = itemRefactor(fakeFile({ type: 'ESignature', hasAccess: true, fileSize: 1, ...fields }));
  currentListActions.setCurrentList([{ title: '', collection: [row] }]);
  view = new EsignatureListView(document.createElement('div'), { cmd: 'search:esignatures', moduleDisabled });
  view.mount();
}

const click = (selector: string) => view.root.querySelector<HTMLElement>(selector)!.click();

/**
 * Collects the arguments of each publish in an array that goes on filling after it is returned.
 * The view owns the listener, so `list` has to be called first.
 */
function listen<Name extends EventName>(name: Name) {
  const calls: Array<AppEvents[Name]> = [];
  vent.on(name, (...args: unknown[]) => calls.push(args as AppEvents[Name]), view);
  return calls;
}

beforeEach(() => addSlices({ currentList: currentListSlice }));
afterEach(() => {
  view.destroy();
  vi.restoreAllMocks();
});

const { ESIGNATURE, Trackleaf } = Locale;

// `title` is the alert expected, if any, and `opens` tells where the document appears. The two are
// independent: a file that is too large brings an alert and opens as well. A recalled document
// stays closed for others but opens for PETRA, who is the user here and uploaded it.
it.each<[string, Parameters<typeof list>, title: string | undefined, opens: 'here' | 'elsewhere' | false]>([
  ['opens', [], undefined, 'here'],
  ['is too large for the preview', [{ fileSize: 11 }], ESIGNATURE.PREVIEW_LARGE_ESIGNATURE.IOS_TITLE, 'here'],
  ['belongs to a host without a preview', [{}, { isFileViewInAppDisabled: true }], undefined, 'elsewhere'],
  ['was recalled', [{ status: 'Recalled' }], Trackleaf.ESIGN_NO_ACCESS_TITLE, false],
  ['was recalled by the user', [{ status: 'Recalled', uploadedBy: PETRA }], undefined, 'here'],
  ['belongs to a disabled module', [{}, { moduleDisabled: true }], ESIGNATURE.DEACTIVATED_TITLE, false],
])('on a click on a document that %s', (_, scene, title, opens) => {
  // Returning null keeps the test from opening a real window, while the call is still counted.
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(null);
  provide({ setRoute: vi.fn() });
  list(...scene);
  const [alerts, counts] = [listen('alert:event'), listen('folder:selector:counts:updated')];
  click('.content-container');
  expect(alerts.map(([alert]) => alert.title)).toEqual(title ? [title] : []);
  // Opening here means a single route change to the document's guid. A document opened elsewhere
  // must leave the route and the folder count alone.
  expect(vi.mocked(App.setRoute).mock.calls).toEqual(opens === 'here' ? [[{ action: 'v', guid: 'aa01' }]] : []);
  expect(counts).toEqual(opens === 'here' ? [[{ esignature: 0 }]] : []);
  expect(openWindow.mock.calls.length).toBe(opens === 'elsewhere' ? 1 : 0);
});

// The values come in the order signed, previewed, downloaded. Signatures are counted against the 2
// required, the other two against all 3 recipients. No downloads are given, which shows as 0 of 3.
// For a deleted document of someone else, each count gives way to the word for recalled.
it.each([
  [{}, ['1 of 2', '1 of 3', '0 of 3']],
  [{ status: 'Deleted' as const }, ['Recalled', 'Recalled', 'Recalled']],
])('shows the tracking of %j as %j', (fields, values) => {
  const trackingSummary = { totalRecipients: 3, totalPreviewed: 1, totalEsigned: 1, totalESignaturesRequired: 2 };
  list({ trackingSummary, ...fields });
  click('.tracking-summary');
  expect([...view.root.querySelectorAll('.messageTrackingDetails b')].map(({ textContent }) => textContent)).toEqual(
    values,
  );
});
