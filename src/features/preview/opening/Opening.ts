import type { RouteRecord } from '#app/routing/route';
import type { PreviewRequest } from '#model/files/PreviewRequest';

/** One request for a file, from its start until its window has closed. */
export interface Opening {
  readonly request: PreviewRequest;
  /** In milliseconds. */
  readonly startedAt: number;
  /** The route on which the file was requested, and then the one on which its window opened. */
  route: RouteRecord;
  /** Gets the focus back when the window closes. */
  readonly opener: Element | null;
  /** Ends the requests, and later the window. */
  readonly lifetime: AbortController;
}
