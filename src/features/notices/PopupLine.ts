import { App } from '#app/App';
import type { RouteRecord } from '#app/routing/route';
import { enterWork } from '#app/unsavedWork';
import type { ConfirmOptions } from './events';
import { Popup } from './Popup';

export interface LineEntry {
  readonly popup: Popup;
  readonly isQuestion: boolean;
  /** The route on which it was requested. */
  readonly route: RouteRecord | null;
  /** Several requests share the popup of a notice that they have in common. */
  readonly requests: ConfirmOptions[];
}

/** Shows alerts and confirmation dialogs one at a time, in the order of their requests. */
export class PopupLine {
  private waiting: LineEntry[] = [];
  /** From bottom to top. More than one only while a popup has been interrupted. */
  private open: LineEntry[] = [];

  get top(): LineEntry | undefined {
    return this.open.at(-1);
  }

  add(options: ConfirmOptions, isQuestion: boolean): void {
    if (options.signal?.aborted || (App.isBetweenSessions && !options.interrupts)) {
      options.onClosed?.();
      return;
    }
    const isRead = () => !entry.popup.isOpen && !this.waiting.includes(entry);
    const request = untilRead(options, isRead);
    const entry = this.join(request, isQuestion) ?? this.append(request, isQuestion);
    request.signal?.addEventListener('abort', () => this.withdraw(entry, request));
  }

  /** Closes popups and takes them out of the line, without a callback. */
  close(isOver: (entry: LineEntry) => boolean): void {
    const over = [...this.open, ...this.waiting].filter(isOver);
    const stays = (entry: LineEntry) => !over.includes(entry);
    this.open = this.open.filter(stays);
    this.waiting = this.waiting.filter(stays);
    for (const { popup, requests } of over) {
      popup.close();
      for (const { onClosed } of requests) onClosed?.();
    }
    this.showNext();
  }

  destroy(): void {
    for (const { popup } of [...this.open.splice(0), ...this.waiting.splice(0)]) popup.destroy();
  }

  /** Adds the request to the same notice, or replaces the earlier request of a question that its owner asks again. */
  private join(request: ConfirmOptions, isQuestion: boolean): LineEntry | undefined {
    if (isQuestion && !request.owner) return undefined;
    // the user has already read, or answered, a popup that is closing
    const candidates = [...this.open.filter(({ popup }) => popup.isOpen), ...this.waiting];
    const entry = candidates.find((one) => one.isQuestion === isQuestion && isRepeated(one.requests[0]!, request));
    if (!entry) return undefined;
    const replaced = isQuestion ? entry.requests.splice(0) : [];
    entry.requests.push(request);
    for (const { onClosed } of replaced) onClosed?.();
    return entry;
  }

  private append(request: ConfirmOptions, isQuestion: boolean): LineEntry {
    const requests = [request];
    const popup = createPopup(requests, () => this.close((one) => one === entry));
    const entry = { popup, isQuestion, route: App.Globals.route, requests };
    // the user could not reach what this popup would wait for
    const isCovered = this.top?.popup.root.matches(':has(~ dialog[open])');
    if (request.interrupts || isCovered) this.show(entry);
    else {
      this.waiting.push(entry);
      this.showNext();
    }
    return entry;
  }

  private withdraw(entry: LineEntry, request: ConfirmOptions): void {
    const { requests } = entry;
    if (!requests.includes(request)) return;
    if (requests.length === 1) {
      this.close((one) => one === entry);
      return;
    }
    requests.splice(requests.indexOf(request), 1);
    request.onClosed?.();
  }

  private showNext(): void {
    const next = this.open.length === 0 && this.waiting.shift();
    if (next) this.show(next);
  }

  private show(entry: LineEntry): void {
    this.open.push(entry);
    entry.popup.show();
  }
}

/** Keeps the orders of a notice on the list of unsaved work until it has been read. It closes a little later. */
function untilRead(request: ConfirmOptions, isRead: () => boolean): ConfirmOptions {
  const { orders = [], onClosed } = request;
  if (orders.length === 0) return request;
  const reading = new AbortController();
  for (const order of orders)
    enterWork({ isUnsaved: () => false, order: () => (isRead() ? undefined : order) }, reading.signal);
  return {
    ...request,
    onClosed() {
      reading.abort();
      onClosed?.();
    },
  };
}

const isRepeated = (one: ConfirmOptions, other: ConfirmOptions): boolean =>
  (['owner', 'title', 'text', 'message'] as const).every((part) => one[part] === other[part]);

/** A button without a label is left out. */
function createPopup(requests: readonly ConfirmOptions[], onGone: () => void): Popup {
  const { title, message, text, customClass = '', hideCloseIcon, answersAtOnce, ...options } = requests[0]!;
  const { confirmText, cancelText, closeOnConfirm } = options;
  const toAll = (reply: (request: ConfirmOptions) => void) => () => requests.forEach(reply);
  const answer = (isConfirmed: boolean, closes?: boolean) =>
    popup.answer(
      toAll(({ callback }) => callback?.(isConfirmed)),
      closes,
    );
  const buttons = [
    { label: cancelText, className: 'btn-text', onClick: () => answer(false) },
    { label: confirmText, className: 'btn-primary', onClick: () => answer(true, closeOnConfirm) },
  ];
  const popup: Popup = new Popup({
    title: title?.trim(),
    message,
    text,
    className: customClass,
    buttons: buttons.flatMap(({ label, ...button }) => (label ? { label, ...button } : [])),
    onEnter: () => answer(true),
    onCloseClicked: hideCloseIcon ? undefined : () => popup.answer(toAll(({ closecallback }) => closecallback?.())),
    onEscape: toAll(({ escapecallback }) => escapecallback?.()),
    answersAtOnce,
    onGone,
  });
  return popup;
}
