import type { Callback } from '#service/transport/operation';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { focusOn } from '../page/focusOn';

/** Base class of the form pages shown in place of the sign-in form, such as password reset. */
export abstract class StepPage<Options extends PresenterOptions = PresenterOptions> extends Presenter<Options> {
  /** True while a request is pending, to prevent a second submit. */
  protected isSending = false;

  protected override onMount(): void {
    this.focusFirst();
  }

  /** Focuses the first input or primary button. */
  protected focusFirst(): void {
    focusOn(this.root.querySelector<HTMLElement>('input, .btn-primary'));
  }

  /** Wraps a request's callback: sets `isSending` until the response, and ignores it if the page was unmounted. */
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
