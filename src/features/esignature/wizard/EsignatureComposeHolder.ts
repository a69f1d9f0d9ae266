/*
 * Mounts a frame around the wizard, whose presenter is created first, on an element that is not
 * yet in the page. The holder owns that presenter, so destroying the holder has to destroy it too.
 */
import type { TemplateResult } from 'lit-html';
import { Presenter } from '#view/Presenter';
import { greetingFrame } from '#widgets/greeting/greetingFrame';
import { EsignatureComposePresenter } from './EsignatureComposePresenter';

/** The page around the wizard. */
export class EsignatureComposeHolder extends Presenter {
  private readonly composePresenter = new EsignatureComposePresenter(document.createElement('div'));

  constructor(root: HTMLElement) {
    super(root, { className: 'EsignatureComposeHolder' });
    this.mount();
  }

  protected template(): TemplateResult {
    return greetingFrame(this.composePresenter.root);
  }

  protected override onDestroy(): void {
    this.composePresenter.destroy();
  }
}
