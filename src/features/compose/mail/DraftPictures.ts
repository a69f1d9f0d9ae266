import { escapeHtml, type Html } from '#base/html/markup';
import type { BasicMailContent, FetchedFiles } from './Mailbox';

/** The pictures in the text of a mail. Outside the mailbox, nothing resolves their "cid:" addresses: data URLs do. */
export class DraftPictures {
  /** Data URLs by "cid:" address, both in quotes, as serialized HTML has them. */
  private readonly urls = new Map<string, string>();

  /** A picture that cannot be fetched keeps its address. */
  async load(mail: BasicMailContent): Promise<void> {
    this.add((await mail.fetchPictures?.())?.files ?? [], mail);
  }

  /** Adds those of the files that the text shows, up to `room` characters in all. */
  add(files: FetchedFiles['files'], { body }: BasicMailContent, room = Number.POSITIVE_INFINITY): void {
    for (const { contentId, mime, data } of files) {
      const isShown = contentId && body.includes(`"cid:${contentId}"`) && /^image\/[\w.+-]+$/i.test(mime);
      if (!isShown || data.length > room) continue;
      room -= data.length;
      this.urls.set(`"cid:${contentId}"`, `"data:${mime};base64,${escapeHtml(data)}"`);
    }
  }

  includes({ contentId }: FetchedFiles['files'][number]): boolean {
    return this.urls.has(`"cid:${contentId}"`);
  }

  forEditor(html: Html): Html {
    return [...this.urls].reduce((text, [address, url]) => text.replaceAll(address, () => url) as Html, html);
  }

  forMailbox<Text extends string>(html: Text): Text {
    return [...this.urls].reduce((text, [address, url]) => text.replaceAll(url, () => address) as Text, html);
  }
}
