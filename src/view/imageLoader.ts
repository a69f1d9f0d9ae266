export interface ImageRequest {
  /** Nothing happens without an image. */
  image: HTMLImageElement | null | undefined;
  url: string;
  success?: () => void;
  error?: () => void;
}

export const imageLoader = {
  /** Shows a picture, and tells whether it could be loaded. */
  loadImage({ image, url, success, error }: ImageRequest): void {
    if (!image) return;
    image.onload = success ?? null;
    image.onerror = error ?? null;
    image.src = url;
  },
};
