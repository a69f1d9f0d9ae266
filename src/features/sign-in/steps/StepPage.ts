import type { Callback } from '#service/transport/operation';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { focusOn } from '../page/focusOn';

/** A page that takes turns with others beside the sign-in page, and sends what was typed there. */
export abstract class StepPage<Options extends PresenterOptions = PresenterOptions> extends Presenter<Options> {
  /** A request is on its way: nothing else is sent until it is answered. */
  protected isSending = false;

  protected override onMount(): void {
    this.focusFirst();
  }

  /** Whoever comes here can type at once, or go on. */
  protected focusFirst(): void {
    focusOn(this.root.querySelector<HTMLElement>('input, .btn-primary'));
  }

  /** Goes with a request as its callback. An answer for a page that is gone is dropped. */
  protected whenAnswered<T>(take: Callback<T>): Callback<T> {
    this.isSending = true;
    this.update();
    return (answer, request) => {
      this.isSending = false;
      if (!this.isMounted) return;
      this.update();
      take(answer, request);
    };
  }
}
