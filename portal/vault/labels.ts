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
  return vault.labels.get(guid) ?? addLabel(vault, owner, 'Inbox', { guid, systemType: 'Inbox' });
}

export function labelsOf(vault: Vault, owner: string): Label[] {
  inboxOf(vault, owner);
  return [...vault.labels.values()].filter((label) => label.owner === owner);
}
