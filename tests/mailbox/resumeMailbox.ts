import type { Page } from 'playwright-core';
import { control, professional, resumeSession } from '../support/journey.ts';
import { type Provider, showFolder } from './steps.ts';

/**
 * Shows the inbox of the account that Petra connected on an earlier visit. It takes a third of the time of
 * `openMailbox`, which connects it.
 */
export async function resumeMailbox(page: Page, provider: Provider): Promise<void> {
  const isOutlook = provider === 'outlook';
  if (!isOutlook) await control('POST /deployment', { OFFERED_FEATURES: ['google'] });
  await control('POST /people', { emailAddress: professional, provider: isOutlook ? 'Microsoft' : 'Google' });
  const preferences = { connectedAccounts: provider, ...(isOutlook && { ssoType: 'microsoft' }) };
  await resumeSession(page, professional, '/acme/', preferences);
  await showFolder(page, provider);
}
