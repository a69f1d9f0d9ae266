import type { BasicMailContent, FetchedFiles } from './Mailbox';

/** The inline pictures of a mailbox draft. The editor cannot resolve their "cid:" addresses, so it gets data URLs. */
export class DraftPictures {
  /** Data URLs by "cid:" address, both in quotes, as serialized HTML has them. */
  private readonly urls = new Map<string, string>();

  /** A picture that cannot be fetched keeps its address. */
  async load({ fetchPictures }: BasicMailContent): Promise<void> {
    for (const { contentId, mime, data } of (await fetchPictures?.())?.files ?? [])
      if (contentId && /^image\/[\w.+-]+$/i.test(mime))
        this.urls.set(`"cid:${contentId}"`, `"data:${mime};base64,${data}"`);
  }

  includes({ contentId }: FetchedFiles['files'][number]): boolean {
    return this.urls.has(`"cid:${contentId}"`);
  }

  forEditor(html: string): string {
    return [...this.urls].reduce((text, [address, url]) => text.replaceAll(address, () => url), html);
  }

  forMailbox(html: string): string {
    return [...this.urls].reduce((text, [address, url]) => text.replaceAll(url, () => address), html);
  }
}
