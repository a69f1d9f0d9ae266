import { escapeHtml, type Html } from '#base/html/markup';
import type { BasicMailContent, FetchedFiles } from './Mailbox';

/** The attribute as serialized HTML has it, where apostrophes are not escaped. */
const source = (address: string) => `src="${escapeHtml(address).replaceAll('&#39;', "'")}"`;

const mailSource = ({ contentId = '' }: FetchedFiles['files'][number]) => source(`cid:${contentId}`);

/** The pictures in the text of a mail. Outside the mailbox, nothing resolves their "cid:" addresses: data URLs do. */
export class DraftPictures {
  /** Attributes with data URLs, by those with "cid:" addresses. */
  private readonly sources = new Map<string, string>();

  /** A picture that cannot be fetched keeps its address. */
  async load(mail: BasicMailContent): Promise<void> {
    this.add((await mail.fetchPictures?.())?.files ?? [], mail);
  }

  /** Adds those of the files that the text shows, up to `room` characters in all. */
  add(files: FetchedFiles['files'], { body }: BasicMailContent, room = Number.POSITIVE_INFINITY): void {
    for (const file of files) {
      const { contentId, mime, data } = file;
      const places = body.split(mailSource(file)).length - 1;
      const size = places * data.length;
      if (!contentId || places === 0 || size > room || !/^image\/[\w.+-]+$/i.test(mime)) continue;
      room -= size;
      this.sources.set(mailSource(file), source(`data:${mime};base64,${data}`));
    }
  }

  includes(file: FetchedFiles['files'][number]): boolean {
    return this.sources.has(mailSource(file));
  }

  forEditor(html: Html): Html {
    return [...this.sources].reduce((text, [mail, data]) => text.replaceAll(mail, () => data) as Html, html);
  }

  forMailbox<Text extends string>(html: Text): Text {
    return [...this.sources].reduce((text, [mail, data]) => text.replaceAll(data, () => mail) as Text, html);
  }
}
