import { type AppEvents, vent } from '#base/bus';

declare module '#app/alert' {
  interface AlertOptions {
    /** Closes the popup without a callback when aborted. */
    signal?: AbortSignal | undefined;
    /** Called when the popup has closed for any reason. For `openPopup`, whose handle tells it. */
    onClosed?(): void;
  }
}

/** One popup, from its request until it has closed. It may have to wait until others have closed. */
export interface PopupHandle {
  readonly isClosed: boolean;
  /** Resolves when the popup has closed for any reason, after the callback for the button that was pressed. */
  readonly closed: Promise<void>;
  /** Closes this popup and no other, without a callback. */
  close(): void;
}

/** Like `vent.pub(event, options)`, for an owner that has to close the popup or to learn that it has closed. */
export function openPopup<K extends 'alert:event' | 'confirm:event'>(event: K, options: AppEvents[K][0]): PopupHandle {
  const closing = new AbortController();
  const close = () => closing.abort();
  if (options.signal?.aborted) close();
  options.signal?.addEventListener('abort', close);
  let isClosed = false;
  const closed = new Promise<void>((resolve) => {
    const onClosed = () => {
      isClosed = true;
      resolve();
    };
    // an alert's options are also those of a confirmation dialog
    vent.pub(event as 'confirm:event', { ...options, signal: closing.signal, onClosed });
  });
  return {
    closed,
    get isClosed() {
      return isClosed;
    },
    close,
  };
}
