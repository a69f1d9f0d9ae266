import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { api, control, guest, professional, sessionToken } from '../support/journey.ts';

interface ChannelSession {
  token: string;
  emailAddress: string;
  sockets: number;
  subscriptions: Array<{ subscriptionGuid: string }>;
}

/** For `expect.poll`: longer than the buffers' and the lists' longest waits together. */
export const patiently = { timeout: 45_000 };

export const bare = (guid: string): string => guid.replaceAll('-', '');

export async function sessionsOf(address: string): Promise<ChannelSession[]> {
  return (await control<ChannelSession[]>('GET /channel')).filter(({ emailAddress }) => emailAddress === address);
}

/** The subscribed guids of the person's sessions that have a socket; bare and sorted. */
export async function subscribedGuids(address: string): Promise<string[]> {
  const connected = (await sessionsOf(address)).filter(({ sockets }) => sockets > 0);
  return connected.flatMap(({ subscriptions }) => subscriptions.map((one) => bare(one.subscriptionGuid))).sort();
}

export const waitForChannel = (address: string): Promise<void> =>
  expect.poll(() => subscribedGuids(address), patiently).not.toEqual([]);

export const waitForSubscription = (address: string, guid: string): Promise<void> =>
  expect.poll(() => subscribedGuids(address), patiently).toContain(bare(guid));

/** The number beside the current folder's name. */
export async function unreadCount(page: Page): Promise<number> {
  return Number(/\((\d+)\)/.exec(`${await page.locator('#folder-list-container').textContent()}`)?.[1] ?? 0);
}

export async function unreadCountAtService(address: string): Promise<number> {
  return (await api('GET /tracking/counts', undefined, await sessionToken(address))).unreadInboxFolderCount;
}

/** Delivers a message, by default from Petra to Gustav. */
export const deliver = (subject: string, more: object = {}) =>
  control<{ messageGuid: string; attachmentGuids: string[] }>('POST /messages', {
    from: professional,
    to: [guest],
    subject,
    body: '<p>All of them tick</p>',
    ...more,
  });

/** Calls the API as this person, as another client of theirs would. */
export async function actAs(address: string, route: Parameters<typeof api>[0], body?: object): Promise<void> {
  expect((await api(route, body, await sessionToken(address))).responseStatus).toBeFalsy();
}

/** Replaces the system's desktop notices. Call it before the page loads. */
export async function recordDesktopNotices(page: Page) {
  await page.addInitScript(() => {
    class Recorder {
      static readonly shown: Recorder[] = [];
      static requestPermission = async () => 'granted';
      readonly body: string | undefined;
      constructor(_title: string, options: NotificationOptions) {
        this.body = options.body;
        Recorder.shown.push(this);
      }
      close() {}
    }
    Object.assign(window, { Notification: Recorder });
  });
  type Recorded = { shown: Array<{ body: string; onclick(): void }> };
  return {
    texts: () => page.evaluate(() => (Notification as unknown as Recorded).shown.map(({ body }) => body)),
    clickLast: () => page.evaluate(() => (Notification as unknown as Recorded).shown.at(-1)?.onclick()),
  };
}
