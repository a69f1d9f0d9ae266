import { type OperationEvents, operation, service } from './operation';
import { path } from './path';

export interface LabelRecord {
  labelGuid: string;
  name: string;
  /** "Inbox" for the label that every received message carries. */
  systemType?: string;
  isSystem?: boolean;
  /** Labels that allow both are shown as folders. */
  allowAssetAdd?: boolean;
  allowAssetRemove?: boolean;
  parentLabelGuid?: string;
}

const labelOperations = {
  getLabels: operation<{ results: LabelRecord[] }>()('api:get:labels', () => ({ path: '/labels' })),
  createLabel: operation<LabelRecord>()('api:create:label', (label: { name: string; parentLabelGuid?: string }) => ({
    method: 'POST',
    path: '/labels',
    json: label,
  })),
  deleteLabel: operation<object>()('api:delete:label', (labelGuid: string) => ({
    method: 'DELETE',
    path: path`/labels/${labelGuid}`,
    json: { labelGuid },
  })),
};

declare module '../base/bus' {
  interface AppEvents extends OperationEvents<typeof labelOperations> {}
}

export const ServiceLabel = service(labelOperations);
