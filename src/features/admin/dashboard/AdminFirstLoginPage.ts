import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Folders, guidConstants, ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { bytesToSize } from '#base/bytes';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { administration, type UsageRecord } from '#service/portal/administration';
import type { Answer } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { askAsAdmin, serviceGuid } from '../adminSession';
import './AdminFirstLoginPage.css';

/** The administrator's dashboard: the portal's usage, and a checklist on the first sign-in. Mounts on construction. */
export class AdminFirstLoginPage extends Presenter {
  private usage: Partial<UsageRecord> = {};

  constructor(
    root: HTMLElement,
    private readonly firstLogin: boolean,
  ) {
    super(root, { className: 'AdminFirstLoginPage' });
    vent.on('api:get:service:usage:complete', this.onUsage, this);
    this.mount();
    void this.requestUsage();
  }

  protected template(): TemplateResult {
    const { ADMIN_LOGIN: texts, ADMIN_DASHBOARD: counters } = Locale.Glowhall;
    const { totalMessageCount, totalAttachmentCount, attachmentStorageUsage: kibibytes } = this.usage;
    const checklist = html`
      <ul class="checklist">
        <li><span class="icon-checkmark-circled">${texts.BUSINESS_PORTAL}</span></li>
        <li><span class="icon-clock">${texts.BRANDING_STATUS}</span></li>
      </ul>`;
    const sendButton = html`
      <button class="btn btn-primary icon-airplane" @click=${openCompose}>
        ${this.firstLogin ? texts.SEND_FIRST_MESSAGE : texts.SEND_MESSAGE}
      </button>`;
    return html`
      <h1>${texts.WELCOME}</h1>
      ${this.firstLogin ? checklist : nothing}
      <ul class="counters">
        <li><b>${countText(totalMessageCount)}</b> ${counters.SECURE_MESSAGES}</li>
        <li><b>${countText(totalAttachmentCount)}</b> ${counters.FILE_ATTACHMENTS}</li>
        <li><b>${kibibytes ? bytesToSize(kibibytes * 1024) : '0'}</b> ${counters.STORAGE}</li>
        <li hidden><b>0</b> ${counters.SECURE_SIGNATURE}</li>
      </ul>
      <div class="actions">
        ${App.isACXLogin ? nothing : sendButton}
        <button class="btn icon-admin-add ${App.isACXLogin ? 'btn-primary full-width' : 'btn-normal'}" @click=${openAddUsers}>
          ${texts.INVITE_USERS}
        </button>
      </div>`;
  }

  private async requestUsage(): Promise<void> {
    const lifetime = new AbortController();
    this.stops.push(() => lifetime.abort());
    const { responseStatus } = await askAsAdmin<UsageRecord>(
      (done) => administration.getServiceUsage(serviceGuid(), done),
      lifetime.signal,
    );
    if (responseStatus) tellRefusal(responseStatus, { offlineBar: true });
  }

  private onUsage(answer: Answer<UsageRecord>): void {
    if (answer.responseStatus) return;
    this.usage = answer;
    this.update();
  }
}

const countText = (count: number | undefined) => StringUtils.numberFormating(`${count ?? 0}`);

function openCompose(): void {
  const folders = Folders[ModuleNames.Messages];
  const folder = folders?.byName[folders.default];
  App.setRoute({ module: ModuleNames.Messages, folder, action: ModuleAction.Compose, guid: null });
}

function openAddUsers(): void {
  App.setRoute({ action: ModuleAction.View, guid: guidConstants[ModuleNames.Admin].ADD_USERS });
}
