interface ImageRequest {
  url: string;
  success?(): void;
  error?(): void;
}

/** Finds out whether an image can be loaded. */
export const imageLoader = {
  /** Loads the image into each element, and calls `success` or `error` once for each. */
  loadImage({ $img, url, success, error }: ImageRequest & { $img: Iterable<HTMLImageElement> }): void {
    for (const image of $img) {
      image.onload = () => success?.();
      image.onerror = () => error?.();
      image.src = url;
    }
  },

  /** Fetches the image without showing it, which its server must allow. `done` is called in either case. */
  async loadImageOld({ url, success, error, done }: ImageRequest & { done?(): void }): Promise<void> {
    const response = await fetch(url, { headers: { Accept: 'image/jpg' } }).catch(() => undefined);
    if (response?.ok) success?.();
    else error?.();
    done?.();
  },
};
