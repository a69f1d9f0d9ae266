import { randomUUID } from 'node:crypto';
import { guidFrom, type Label, type Vault } from './Vault.ts';

export function addLabel(vault: Vault, owner: string, name: string, more: Partial<Label> = {}): Label {
  const label: Label = {
    guid: more.guid ?? randomUUID(),
    owner,
    name,
    systemType: '',
    messageGuids: new Set(),
    fileGuids: new Set(),
    ...more,
  };
  vault.labels.set(label.guid, label);
  return label;
}

/** The user's Inbox label, created on first use. Every incoming message gets it. */
export function inboxOf(vault: Vault, owner: string): Label {
  const guid = guidFrom(`inbox of ${owner}`);
  const known = vault.labels.get(guid);
  if (known?.owner === owner) return known;
  // made when the user had another main address
  for (const label of vault.labels.values()) if (label.owner === owner && label.systemType === 'Inbox') return label;
  return addLabel(vault, owner, 'Inbox', { guid, systemType: 'Inbox' });
}

/** For a user who has taken over another account. */
export function mergeInboxes(vault: Vault, owner: string): void {
  const inbox = inboxOf(vault, owner);
  for (const { guid, systemType, messageGuids } of labelsOf(vault, owner)) {
    if (systemType !== 'Inbox' || guid === inbox.guid) continue;
    for (const one of messageGuids) inbox.messageGuids.add(one);
    vault.labels.delete(guid);
  }
}

export function labelsOf(vault: Vault, owner: string): Label[] {
  inboxOf(vault, owner);
  return [...vault.labels.values()].filter((label) => label.owner === owner);
}
