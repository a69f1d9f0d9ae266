import { type Campaign, hasStatus, isCampaignStarted } from '../store/Campaign';

/** What the page is doing. Whether an open campaign is edited, runs or has ended follows from its status. */
export type Phase = 'loading' | 'failed' | 'creating' | 'open' | 'starting';

export function flagsOf(phase: Phase, campaign: Pick<Campaign, 'status'> & Partial<Pick<Campaign, 'totalUnsent'>>) {
  const isReadOnly = isCampaignStarted(campaign);
  const completed = hasStatus(campaign, 'Completed');
  const exists = campaign.status !== undefined;
  return {
    exists,
    isReadOnly,
    isEditing: phase === 'open' && !isReadOnly,
    canAttach: exists && !isReadOnly && phase === 'open',
    /** A completed campaign can be sent to those who were left out. */
    canStart: hasStatus(campaign, 'NotStarted', 'Failed', 'Stopped') || (completed && Boolean(campaign.totalUnsent)),
    started: hasStatus(campaign, 'InProgress'),
    completed,
    ranBefore: hasStatus(campaign, 'InProgress', 'Failed', 'Stopped', 'Completed'),
    /** A paused campaign may go on, too. */
    isPolled: isReadOnly && !hasStatus(campaign, 'Failed', 'Stopped', 'Completed'),
  };
}

export const isValidName = (name: string): boolean => name.trim().length >= 3;

/** Milliseconds between two status requests: half a second for each recipient, within the limits. */
export const getPollingFrequency = (totalRecipients = 0, minimum = 20_000, maximum = 1_200_000): number =>
  Math.min(Math.max(totalRecipients * 500, minimum), maximum);
