import { vent } from '#base/bus';
import { GuidMap } from '#base/GuidMap';
import { isSameGuid } from '#base/guid';
import { currentFolder } from '#list/loading/folderFilter';
import { type LabelRecord, ServiceLabel } from '#service/messages/ServiceLabel';
import { onRefusal } from '#view/onRefusal';
import { createLabel, isNameFree } from '#widgets/labels/createLabel';

/** The labels of one message. A change is applied only after the service confirms it. */
export class MessageLabels {
  /** Labels with a request in flight. */
  private readonly pending = new GuidMap<true>();
  /** The changes made during a reload, whose response may lack them. Undefined stands for a removed label. */
  private recent: GuidMap<LabelRecord | undefined> | undefined;
  private isCreating = false;

  constructor(
    readonly messageGuid: string,
    public list: readonly LabelRecord[],
    private readonly onChange: () => void,
  ) {}

  /** Call when the message is requested again. */
  onReload(): void {
    this.recent = new GuidMap();
  }

  /** Takes the labels of a reloaded message, and keeps what the user has changed in the meantime. */
  replace(labels: readonly LabelRecord[]): void {
    const { recent = new GuidMap<LabelRecord | undefined>() } = this;
    this.recent = undefined;
    const added = [...recent.values()].filter((label) => label !== undefined);
    this.list = [...labels.filter(({ labelGuid }) => !recent.has(labelGuid)), ...added];
    this.onChange();
  }

  has({ labelGuid }: LabelRecord): boolean {
    return this.list.some((label) => isSameGuid(label.labelGuid, labelGuid));
  }

  isPending({ labelGuid }: LabelRecord): boolean {
    return this.pending.has(labelGuid);
  }

  add(label: LabelRecord, done?: () => void): void {
    this.ask('addMessageLabel', label, () => {
      this.recent?.set(label.labelGuid, label);
      // a reload may have brought it already
      if (!this.has(label)) this.list = [...this.list, label];
      if (isSameGuid(label.labelGuid, currentFolder())) vent.pub('refresh:module:list', true, 'label');
      done?.();
    });
  }

  remove(label: LabelRecord): void {
    const { labelGuid } = label;
    this.ask('removeMessageLabel', label, () => {
      this.drop(labelGuid);
      if (isSameGuid(labelGuid, currentFolder())) vent.pub('list:item:left:folder', this.messageGuid);
    });
  }

  /** Removes a label locally, without a request. */
  drop(labelGuid: string): void {
    this.recent?.set(labelGuid, undefined);
    const place = this.list.findIndex((label) => isSameGuid(label.labelGuid, labelGuid));
    if (place < 0) return;
    this.list = this.list.toSpliced(place, 1);
    this.onChange();
  }

  /** Creates a label and assigns it to the message. Calls `done` once both have succeeded. */
  async create(name: string, taken: readonly string[], done: (label: LabelRecord) => void): Promise<void> {
    if (this.isCreating || !isNameFree(name, taken)) return;
    this.isCreating = true;
    const created = await createLabel(name);
    this.isCreating = false;
    if (!created) return;
    const label = { ...created, name };
    this.add(label, () => done(label));
  }

  private ask(change: 'addMessageLabel' | 'removeMessageLabel', label: LabelRecord, done: () => void): void {
    const { labelGuid } = label;
    if (this.pending.has(labelGuid)) return;
    this.pending.set(labelGuid, true);
    this.onChange();
    ServiceLabel[change]({ guid: labelGuid, messageGuid: this.messageGuid }, (answer) => {
      this.pending.delete(labelGuid);
      if (answer.responseStatus) onRefusal(answer, () => this.ask(change, label, done));
      else {
        done();
        vent.pub('folder:selector:get:counts');
      }
      this.onChange();
    });
  }
}
