import type { Page, Request } from 'playwright-core';
import { control, moduleLink, professional, signOut, submitSignIn } from '../support/journey.ts';
import { letter } from './letter.ts';

const emptyDirectory = { results: [], currentPage: 1, totalItems: 0, totalPages: 0 };
const modules = ['Secure Files', 'Documents for Approval', 'People', 'Settings', 'Secure Messages'];

/** Collects what identifies Petra and her work, and looks for it once somebody else uses her browser. */
export class Traces {
  private readonly hers = new Set([
    professional,
    'Petra',
    ...[letter.subject, letter.text, letter.signature, letter.pin, letter.pdfName, letter.largeFile.name],
  ]);
  /** What the browser has shown, stored and sent since her sign-out. */
  private readonly later: Array<{ place: string; content: string }> = [];

  constructor(private readonly page: Page) {
    page.on('request', this.noteTokensAndGuids);
  }

  /** Signs Petra out and the other person in, who then looks into each module. */
  async handOverTo(emailAddress: string): Promise<void> {
    const { page } = this;
    await signOut(page);
    page.off('request', this.noteTokensAndGuids);
    page.on('request', (request) => this.later.push({ place: request.url(), content: contentOf(request) }));
    // The portal's directory lists Petra for everybody. Without it, her name can only come from this browser.
    await control('POST /rules', { path: '/svc/acme/api/v1/user/contacts', body: emptyDirectory, times: 99 });
    await submitSignIn(page, emailAddress);
    for (const name of modules) {
      await moduleLink(page, name).click();
      await page.getByRole('heading', { name, level: 1 }).waitFor({ state: 'attached' });
      await page.locator('.FakeListView').waitFor({ state: 'hidden' });
      this.later.push({ place: name, content: page.url() + (await page.content()) });
    }
  }

  async found(): Promise<string[]> {
    const { page } = this;
    const stored = await page.context().storageState({ indexedDB: true });
    // The preferences hold the decrypted form of the stored secrets.
    const inPage = await page.evaluate<string>('JSON.stringify([sessionStorage, App.getPref(), App.getUniPref()])');
    const places = [...this.later, { place: 'storage', content: JSON.stringify(stored) + inPage }];
    return places.flatMap(({ place, content }) =>
      [...this.hers].filter((trace) => plain(content).includes(plain(trace))).map((trace) => `${trace} in ${place}`),
    );
  }

  private readonly noteTokensAndGuids = (request: Request): void => {
    const token = request.headers()['x-vp-session-token'];
    const guid = /\/(?:messages|attachments)\/([\da-f-]{32,36})/.exec(request.url())?.[1];
    for (const trace of [token, guid]) if (trace) this.hers.add(trace);
  };
}

const contentOf = (request: Request) =>
  [decodeURIComponent(request.url()), JSON.stringify(request.headers()), request.postData()].join('\n');

/** Guids come with and without dashes. */
const plain = (text: string) => text.replaceAll('-', '').toLowerCase();
