import { GuidMap } from '#base/GuidMap';
import { isSameGuid } from '#base/guid';
import { Upload } from './Upload';

interface Change {
  /** The file's record key or server guid; empty for a change of several files. */
  file: string;
  outcome: Promise<boolean>;
}

/**
 * The changes of one draft's files that the service has not confirmed yet: files that are added, linked, unlinked or
 * removed, and new types and deadlines. An outcome is false if the change was refused, which the user has been told.
 */
export class FileChanges {
  private readonly underWay = new Set<Change>();

  get isSettled(): boolean {
    return this.underWay.size === 0;
  }

  add(outcome: Promise<boolean>, file = ''): Promise<boolean> {
    const change = { file, outcome };
    const forget = () => void this.underWay.delete(change);
    this.underWay.add(change);
    outcome.then(forget, forget);
    return outcome;
  }

  /** Makes a change after the earlier ones of the same file, which could otherwise overtake it or be refused. */
  run(file: string, change: () => Promise<boolean>): Promise<boolean> {
    const earlier = [...this.underWay].filter((one) => isSameFile(one.file, file)).map(({ outcome }) => outcome);
    return this.add(earlier.length > 0 ? Promise.allSettled(earlier).then(change) : change(), file);
  }

  /** Waits for all changes, those that begin meanwhile included. Resolves with false as soon as one was refused. */
  async settled(): Promise<boolean> {
    while (!this.isSettled) {
      const outcomes = [...this.underWay].map(({ outcome }) => outcome);
      if ((await Promise.all(outcomes)).includes(false)) return false;
    }
    return true;
  }
}

const isSameFile = (one: string, other: string) =>
  isSameGuid(Upload.findGuid({ guid: one }), Upload.findGuid({ guid: other }));

const drafts = new GuidMap<FileChanges>();

/** Without a guid, of the message being composed. What is changed before there is a message belongs to the first one. */
export function fileChangesOf(messageGuid = Upload.msgGuid || ''): FileChanges {
  const changes = drafts.get(messageGuid) ?? drafts.get('') ?? new FileChanges();
  drafts.delete('');
  drafts.set(messageGuid, changes);
  return changes;
}

/** For the end of a session, after which open requests are no longer answered. */
export const forgetFileChanges = (): void => drafts.clear();
