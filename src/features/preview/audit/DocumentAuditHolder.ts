import type { TemplateResult } from 'lit-html';
import { Presenter } from '#view/Presenter';
import { greetingFrame } from '#widgets/greeting/greetingFrame';
import { DocumentAuditPresenter } from './DocumentAuditPresenter';

/** The page around the audit screen. */
export class DocumentAuditHolder extends Presenter {
  private readonly auditPresenter = new DocumentAuditPresenter(document.createElement('div'));

  constructor(root: HTMLElement) {
    super(root, { className: 'AuditHolder' });
    this.mount();
  }

  protected template(): TemplateResult {
    return greetingFrame(this.auditPresenter.root);
  }

  protected override onDestroy(): void {
    this.auditPresenter.destroy();
  }
}
