import { html } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { fill, fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { readSettings } from '#service/user/readSettings';
import { ServiceUser } from '#service/user/ServiceUser';
import { markup } from '#view/markup';
import { tellRefusal } from '#view/onRefusal';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import { DOZAccount } from '../forms/DOZAccount';
import { type Channel, channelHeader, switchCell } from '../forms/switchTable';
import {
  cellState,
  channels,
  type Explanation,
  FULL_THROTTLE,
  getPushValues,
  hasCell,
  hasGuestLocks,
  lockExplanation,
  type MatrixEvent,
  QUITE,
  recipientEvents,
  rowExplanation,
  type Switches,
  senderEvents,
  setPushValues,
  type Viewer,
} from './matrix';

const viewer = (): Viewer => ({
  user: ServiceUser.Data.settings,
  isNotificationsEnabled: App.portalPermissionsManager.isNotificationsEnabled,
});

const explain = ({ title, body }: Explanation) => vent.pub('alert:event', { title, message: fillHtml(body) });

/** Why neither Select All nor Save is available, if so. */
function matrixLock(): Explanation | undefined {
  const { NOTIFICATION_SERVICES_DISABLED: disabled, FIELD_NOT_ALLOWED } = Locale.Account;
  const { user, isNotificationsEnabled } = viewer();
  if (!Service.getData('settings')) return { title: ' ', body: Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE };
  if (!isNotificationsEnabled) return { title: disabled.TITLE, body: disabled.MESSAGE };
  return user ? undefined : { title: ' ', body: FIELD_NOT_ALLOWED };
}

/** Which events notify the user by email, on the phone and on the desktop. */
export class NotificationMatrix extends DOZAccount<Switches> {
  protected readonly name = 'notifications';
  /** The state of Select All, once the user has used it or a switch. */
  private selectAll: boolean | undefined;

  protected read(user: UserSettings): Switches {
    const { emailNotificationEvents: email, pushNotificationEvents: push, inAppNotificationEvents: inapp } = user;
    return setPushValues({ email, push, inapp }, viewer());
  }

  protected override validate(): boolean {
    const lock = matrixLock();
    if (lock) explain(lock);
    return !lock;
  }

  /** The service stores whole lists, so a change made on another device must be read before it is overwritten. */
  protected override async store(changed: Partial<Switches>): Promise<boolean> {
    const current = await readSettings();
    if (current.responseStatus) {
      tellRefusal(current.responseStatus);
      return false;
    }
    const switches = { ...this.read(current), ...changed };
    // an empty list allows nothing, but without a list nothing is restricted
    const allowed = Service.getData('settings', 'allowedPushNotificationEvents') ?? FULL_THROTTLE;
    return this.send({
      emailNotificationEvents: getPushValues(switches, 'email', allowed),
      pushNotificationEvents: getPushValues(switches, 'push', allowed),
      inAppNotificationEvents: getPushValues(switches, 'inapp', allowed),
    });
  }

  protected override onSaved(): void {
    vent.pub('reset');
  }

  private get isAllSelected(): boolean {
    return this.selectAll ?? (!hasGuestLocks(viewer()) && Object.values(this.saved).every(Boolean));
  }

  private onCheckboxToggle(event: MatrixEvent, channel: Channel): void {
    const state = cellState(event, channel, viewer());
    if (state === 'mandatory') explain({ title: ' ', body: Locale.Account.FIELD_MANDATORY });
    else if (state !== 'free') explain(lockExplanation(event, viewer()));
    else {
      const name = `${event}:${channel}` as const;
      this.selectAll = false;
      this.edit({ [name]: !this.edited[name] });
    }
  }

  private onPresetButtonClicked(): void {
    if (!this.validate()) {
      this.update();
      return;
    }
    this.selectAll = !this.isAllSelected;
    const preset = this.selectAll ? FULL_THROTTLE : QUITE;
    this.edit(setPushValues({ email: preset, push: preset, inapp: preset }, viewer()));
  }

  // --- Rendering ---

  protected override onMount(): void {
    for (const button of this.root.querySelectorAll<HTMLButtonElement>('.info-icon')) {
      const content = () => {
        const { title, body } = rowExplanation(button.value as MatrixEvent, viewer());
        return html`<h4><span>${title}</span></h4><p>${markup(fillHtml(body))}</p>`;
      };
      const position = App.platformInfo.isMobileSize ? 'top' : 'left';
      this.stops.push(tooltipFactory.create(button, { content, position, theme: 'info-tool-tip' }));
    }
  }

  protected fields() {
    const { SELECT_ALL, UNSELECT_ALL, RECIPIENT_NOTIFICATION, SENDER_NOTIFICATION } = Locale.Account;
    return html`
      <label class="checkbox-row">
        <input class="checkbox" type="checkbox" aria-disabled=${matrixLock() !== undefined}
          .checked=${live(this.isAllSelected)} @change=${this.onPresetButtonClicked}>
        ${this.isAllSelected ? UNSELECT_ALL : SELECT_ALL}
      </label>
      <table class="setting-list">
        ${this.panel(RECIPIENT_NOTIFICATION, recipientEvents)} ${this.panel(SENDER_NOTIFICATION, senderEvents)}
      </table>`;
  }

  private panel(heading: string, events: readonly MatrixEvent[]) {
    return html`
      <tbody>
        <tr class="panel-heading"><th scope="rowgroup" colspan="4">${heading}</th></tr>
        <tr><td></td>${channels.map(channelHeader)}</tr>
        ${events.map((event) => this.row(event))}
      </tbody>`;
  }

  private row(event: MatrixEvent) {
    const rowLabel = Locale.Account[event];
    const cell = (channel: Channel) =>
      switchCell({
        rowLabel,
        channel,
        isOn: this.edited[`${event}:${channel}`] ?? false,
        isLocked: cellState(event, channel, viewer()) !== 'free',
        onToggle: () => this.onCheckboxToggle(event, channel),
      });
    return html`
      <tr>
        <th scope="row">
          ${rowLabel}
          <button type="button" class="info-icon icon-info-circled" value=${event}
            aria-label=${fill(Locale.Trackleaf.ABOUT, { '{name}': rowLabel })}></button>
        </th>
        ${channels.map((channel) => (hasCell(event, channel) ? cell(channel) : html`<td></td>`))}
      </tr>`;
  }
}
