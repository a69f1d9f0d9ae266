/*
 * Draws the places where a draft takes files: one panel for secure files and one for documents to
 * be signed. A click leads to `chooseFiles` and a drop to `addFiles`, both with the panel's
 * section, and that section decides which files are admitted. The lists below the buttons come
 * from `sectionList`, not from the draft. What a user may do is read from the current viewer at
 * each drawing.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import type { PortalPermissions } from '#app/permissions/permissions';
import { device } from '#app/platform/deviceBridge';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { keepFocusInPlace } from '#view/keepFocusInPlace';
import { markup } from '#view/markup';
import { droppedFiles } from '#widgets/drop-zone/droppedFiles';
import type { Section } from '#widgets/files/draft/admit';
import { sectionList } from '../parts/attachmentList';
import { panel } from '../parts/panel';
import type { Sheet } from '../Sheet';
import { attachmentsTip, esignatureTip } from '../tooltips/tooltips';
import { alertTip, infoButton } from '../tooltips/withTooltip';
import { currentViewer } from '../viewer';
import { addFiles, chooseFiles } from './addFiles';
import type { SheetDraft } from './SheetDraft';
import { remindersSwitch } from './switches';

/** The web view of Android before version 5 has no file chooser. */
function canChooseFiles(): boolean {
  // Unknown devices count as able: without a platform the comparison fails, and an empty version
  // parses to NaN, which is not below 5. Parsing also keeps '10' from sorting before '5' as text
  // would; '4.4.2' gives 4 and is refused.
  const { platform, version = '' } = device() ?? {};
  return !(platform?.toLowerCase() === 'android' && Number.parseInt(version, 10) < 5);
}

/** The two panels of a draft that take files: its secure files, and its documents for approval. */
export function filePanels(sheet: Sheet, draft: SheetDraft): TemplateResult | typeof nothing {
  // The drop areas, the file lists and the reminders switch all go together here.
  if (!canChooseFiles()) return nothing;
  const texts = Locale.Trackleaf;
  const viewer = currentViewer();
  const listOptions = { isComposeMode: true, action: draft.action };
  const files = panel(
    sheet,
    {
      name: 'FILE',
      title: texts.MESSAGE_ATTACHMENTS_TITLE,
      className: 'DOZ-tl-module-compose-attachment compose-attachment',
    },
    html`
      ${dropArea(sheet, 'FILE', texts.ADD_ANOTHER_ATTACHMENT)}
      <p class="drop-note">
        <small>${sizeNote(viewer.permissions, draft.options.basic)}</small>
        ${infoButton(texts.MESSAGE_ATTACHMENTS_TITLE, attachmentsTip(viewer.permissions, true), { position: 'bottom' })}
      </p>
      ${sectionList(false, listOptions)}`,
  );
  // Starts folded, unlike the files. `addFiles` unfolds it when a document is admitted, and
  // `listDraftFiles` when the draft already has one.
  const documents = panel(
    sheet,
    {
      name: 'ESIGNATURE',
      title: texts.MESSAGE_ESIGNATURE_TITLE,
      className: 'DOZ-tl-module-compose-esignature compose-attachment',
      startsFolded: true,
      tip: esignatureTip(viewer, true),
    },
    html`
      ${dropArea(sheet, 'ESIGNATURE', texts.ADD_ANOTHER_ESIGNATURE)}
      ${sectionList(true, listOptions)}
      <ul class="options">${remindersSwitch(sheet, draft)}</ul>`,
  );
  return html`${files} ${documents}`;
}

/** Takes dropped files and opens the chooser. Where documents are not allowed, both explain that instead. */
function dropArea(sheet: Sheet, section: Section, buttonText: string): TemplateResult {
  const { MESSAGE_ATTACHMENTS_NOTE_DD, MESSAGE_ATTACHMENTS_NOTE_DD_1 } = Locale.Trackleaf;
  const { isSecureEmailEnabled, isESignatureComposeEnabled } = currentViewer().permissions;
  // Files are open to everyone here, while documents need both permissions.
  const isAllowed = section === 'FILE' || (isSecureEmailEnabled && isESignatureComposeEnabled);
  const look = isAllowed ? '' : 'disabled';
  // `chooseFiles` has to run directly in the click, since browsers open a file chooser only within
  // a user gesture. The buttons merely get the class 'disabled', so a click still arrives and can
  // be answered with the explanation.
  const choose = () => (isAllowed ? chooseFiles(sheet, section) : onESignDisabled());
  const onDrop = (event: DragEvent) => {
    // Needed for a refused drop too, or the browser would open the dropped file in place of the
    // page.
    event.preventDefault();
    if (isAllowed) addFiles(sheet, droppedFiles(event), section);
    else onESignDisabled();
  };
  return html`
    <button
      class="drop-area click-input ${look}"
      @mousedown=${keepFocusInPlace}
      @click=${choose}
      @dragenter=${acceptDrag}
      @dragover=${acceptDrag}
      @drop=${onDrop}
    >
      <b>${MESSAGE_ATTACHMENTS_NOTE_DD}</b> ${MESSAGE_ATTACHMENTS_NOTE_DD_1}
    </button>
    <button class="add-files btn btn-normal ${section === 'FILE' ? 'icon-attachment' : 'icon-ribbon-b'} ${look}" @mousedown=${keepFocusInPlace} @click=${choose}>
      ${buttonText}
    </button>`;
}

/**
 * Browsers fire `drop` only on an element that has cancelled the default of the preceding drag
 * events, so without this `onDrop` would never run.
 */
function acceptDrag(event: DragEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

function onESignDisabled(): void {
  const { COMPOSE_TRACKLEAF_GUEST, COMPOSE_TRACKLEAF_DISABLED } = Locale.ESIGNATURE;
  const texts = currentViewer().isGuest ? COMPOSE_TRACKLEAF_GUEST : COMPOSE_TRACKLEAF_DISABLED;
  alertTip({ title: texts.ESIGN_TOOLTIP_TITLE, content: texts.ESIGN_TOOLTIP_MESSAGE });
}

function sizeNote(permissions: Readonly<PortalPermissions>, isBasic: boolean) {
  const { MESSAGE_ATTACHMENTS_NOTE_TITLE, MESSAGE_ATTACHMENTS_NOTE_LIMIT_TITLE } = Locale.Trackleaf;
  const { isSecureEmailEnabled, isSecureLargeFilesEnabled, maxMessageFileSizeBytes } = permissions;
  const size = permissions.maxMessageFileSizeBytesDisplay;
  // The '5GB' in the text serves as the placeholder, so translations must keep it exactly as
  // written. This case comes first and therefore holds for unencrypted drafts as well.
  if (isSecureLargeFilesEnabled && maxMessageFileSizeBytes)
    return fill(MESSAGE_ATTACHMENTS_NOTE_TITLE, { '5GB': size });
  // Reached with large files only if the portal gives no maximum, or zero; the text then keeps its
  // own '5GB'.
  if (isBasic || (isSecureEmailEnabled && isSecureLargeFilesEnabled)) return MESSAGE_ATTACHMENTS_NOTE_TITLE;
  const limit = permissions.maxMessageFileSizeLimitBytesDisplay;
  // Two sizes go into this text: the limit, which leaves '5GB' standing if it isn't a string, and
  // the display size for '{size}'.
  const limits = { '5GB': typeof limit === 'string' ? limit : '5GB', '{size}': size };
  return markup(fillHtml(MESSAGE_ATTACHMENTS_NOTE_LIMIT_TITLE, limits));
}
