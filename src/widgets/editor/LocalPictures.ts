import { arrayBufferToBase64 } from '#base/bytes';

/** An invisible picture. */
const blank = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

async function dataUrl(picture: Blob): Promise<string> {
  return picture.type.startsWith('image/')
    ? `data:${picture.type};base64,${arrayBufferToBase64(await picture.arrayBuffer())}`
    : '';
}

/**
 * Reads the pictures that only this page can load into a text, so that every recipient gets them. A blank picture holds
 * the place meanwhile, wherever the user moves it.
 */
export class LocalPictures {
  /** Data URLs by the addresses of the places. Empty for a picture that can't be read. */
  private readonly urls = new Map<string, string>();

  constructor(private readonly onRead: () => void) {}

  /** Returns the address of a place for the picture. */
  hold(picture: Promise<Blob>): string {
    // browsers ignore what follows the "#"
    const place = `${blank}#${crypto.randomUUID()}`;
    void picture
      .then(dataUrl)
      .catch(() => '')
      .then((url) => {
        this.urls.set(place, url);
        this.onRead();
      });
    return place;
  }

  /** Puts the pictures that were read into their places. One that can't be read loses its place. */
  show(content: ParentNode): void {
    for (const [place, url] of this.urls)
      for (const picture of content.querySelectorAll<HTMLImageElement>(`img[src="${place}"]`))
        if (url) picture.src = url;
        else picture.remove();
  }
}
