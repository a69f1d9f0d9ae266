import { html, nothing, type TemplateResult } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { sectionList } from '../parts/attachmentList';
import { type PanelOptions, panel } from '../parts/panel';
import type { Sheet, ShownMessage } from '../Sheet';
import { attachmentsTip, esignatureTip } from '../tooltips/tooltips';
import { withTooltip } from '../tooltips/withTooltip';
import { currentViewer } from '../viewer';

interface Section extends PanelOptions {
  attachments: AttachmentRecord[];
  emptyNote: string;
  isOffered: boolean;
  /** Tells what the feature would do, where the portal does not offer it. */
  disabledTooltip: string;
}

/** The two panels of a message that is read: its secure files, and its documents for approval. */
export function attachmentPanels(sheet: Sheet, message: ShownMessage): TemplateResult {
  const texts = Locale.Trackleaf;
  const viewer = currentViewer();
  const { attachments = [] } = message.record;
  return html`
    ${section(sheet, message, {
      name: 'FILE',
      title: texts.MESSAGE_ATTACHMENTS_TITLE,
      className: 'DOZ-tl-module-message-attachment',
      tip: attachmentsTip(viewer.permissions),
      attachments: attachments.filter((one) => !isDocument(one)),
      emptyNote: texts.NO_FILE_ATTACHMENT,
      isOffered: viewer.permissions.isSecureLargeFilesEnabled,
      disabledTooltip: texts.DISABLED_FEATURE.SECURE_FILE_TOOLTIP,
    })}
    ${section(sheet, message, {
      name: 'ESIGNATURE',
      title: texts.MESSAGE_ESIGNATURE_TITLE,
      className: 'DOZ-tl-module-message-esignature',
      tip: esignatureTip(viewer),
      attachments: attachments.filter(isDocument),
      emptyNote: texts.NO_FILE_ESIGNATURE,
      isOffered: viewer.permissions.isESignatureEnabled,
      disabledTooltip: texts.DISABLED_FEATURE.ESIGNATURE_TOOLTIP,
    })}`;
}

function section(sheet: Sheet, message: ShownMessage, options: Section): TemplateResult {
  const { attachments, emptyNote, isOffered, disabledTooltip } = options;
  const { extension, record, kind } = message;
  const isEmpty = attachments.length === 0;
  const isDisabled = !isOffered && kind === 'message' && !extension;
  const disabledNote = html`
    <p class="note disabled-note" tabindex="0" ${withTooltip({ content: disabledTooltip }, { position: 'top' })}>
      ${Locale.Trackleaf.DISABLED_FEATURE.BODY_NOTE}
    </p>`;
  const list = extension
    ? guard([record], () => extensionListArea(message, attachments))
    : sectionList(options.name === 'ESIGNATURE');
  return panel(
    sheet,
    {
      ...options,
      className: `${options.className} ${isEmpty ? 'empty-module' : ''} ${isDisabled ? 'disabled-feature' : ''}`,
      count: attachments.length,
      startsFolded: isEmpty || extension !== undefined || !App.platformInfo.isMobileSize,
    },
    html`${isEmpty ? html`<p class="note">${emptyNote}</p>` : nothing} ${list} ${isDisabled ? disabledNote : nothing}`,
  );
}

/** An element that the extension's page fills. It is asked to once the element is in the document. */
function extensionListArea({ record, extension }: ShownMessage, attachments: AttachmentRecord[]): HTMLElement {
  const area = document.createElement('div');
  area.className = 'msg-attachments';
  if (record.attachments?.length)
    queueMicrotask(() => {
      vent.pub('chrome:insert:list:attachments', area, attachments, record.guid, extension?.portalCode);
      for (const item of area.querySelectorAll('.attachment')) item.classList.add('collaspe');
    });
  return area;
}
