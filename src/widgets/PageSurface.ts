import type { SignatureRecord } from '#service/attachments/AttachmentRecord';

/** The pages of an open preview, on which the e-signature feature renders its boxes. */
export interface PageSurface {
  guid: string;
  purpose: 'sign' | 'design';
  /** The signers, as the service reported them for this opening; empty in a design. */
  signatures: SignatureRecord[];
  /** The user has still to sign, and it is their turn. Otherwise their boxes are read-only. */
  maySign: boolean;
  /**
   * Each page's own size in points, as it is shown: cropped and rotated. `layer` covers its page exactly at every zoom,
   * whether the page is rendered or not, and inherits `--scale`.
   */
  pages: ReadonlyArray<{ width: number; height: number; layer: HTMLElement }>;
  scroller: HTMLElement;
  /** Aborted when the preview closes, and after a signature or a decline. */
  signal: AbortSignal;
}
