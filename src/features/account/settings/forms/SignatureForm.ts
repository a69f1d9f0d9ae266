/*
 * Edits the signature in a rich text editor, along with a switch for adding it to replies and
 * forwards. Values travel both ways: `fillEditor` puts a changed `signatureHtml` into the editor,
 * and `readEditor` copies the user's changes back into the form. `shownHtml` and `filled` keep the
 * two from answering each other and from taking the editor's own spelling for an edit.
 */
import { html } from 'lit-html';
import { App } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import { Locale } from '#locale/Locale';
import { RichEditorController } from '#widgets/editor/RichEditorController';
import { DOZAccount } from './DOZAccount';

type Signature = { includeSignatureOnReplyForward: boolean; signatureHtml: string };

export class SignatureForm extends DOZAccount<Signature> {
  protected readonly name = 'signature';
  private editor: RichEditorController | undefined;
  /** The value of `signatureHtml` that the editor shows. */
  private shownHtml: string | undefined;
  /** The HTML last put into the editor, and the editor's own spelling of it, which does not count as a change. */
  private filled = { html: '', content: '' };

  protected override get isAllowed(): boolean {
    return App.portalPermissionsManager.isEmailSignatureEnabled;
  }

  protected read(user: UserSettings): Signature {
    return {
      includeSignatureOnReplyForward: this.isAllowed && user.includeSignatureOnReplyForward === true,
      signatureHtml: user.signatureHtml ?? '',
    };
  }

  protected override resetChange({ includeSignatureOnReplyForward: isIncluded }: UserSettings) {
    // Only the switch decides: a stored signature that is not included causes no request.
    return isIncluded ? { includeSignatureOnReplyForward: false, signatureHtml: '' } : undefined;
  }

  protected override onMount(): void {
    // Needs the rendered form, since the editor is attached to an element of the template.
    this.editor = new RichEditorController({
      target: this.root.querySelector('#signatureHtml')!,
      label: Locale.Account.SIGNATURE_MESSAGE,
      onChange: () => this.readEditor(),
    });
    this.fillEditor();
  }

  protected override onUpdated(): void {
    this.fillEditor();
  }

  protected override onDestroy(): void {
    this.editor?.destroy();
  }

  private fillEditor(): void {
    const { signatureHtml } = this.edited;
    // Typing changes `edited` too. Without this comparison the editor's content would be set anew
    // with text it already shows.
    if (!this.editor || signatureHtml === this.shownHtml) return;
    this.editor.setContent(signatureHtml);
    this.shownHtml = signatureHtml;
    // Read back after `setContent`, because the editor may spell the same HTML differently.
    this.filled = { html: signatureHtml, content: this.editor.getContent() };
  }

  private readEditor(): void {
    const content = this.editor!.getContent();
    // Suppose '<b>A</b>' was filled in and the editor spells it '<strong>A</strong>'. Typing a
    // letter and deleting it again gives back '<b>A</b>', so the form has no unsaved change.
    // `shownHtml` is set before `edit`, so that `fillEditor` finds both equal.
    this.shownHtml = content === this.filled.content ? this.filled.html : content;
    this.edit({ signatureHtml: this.shownHtml });
  }

  protected fields() {
    const { SIGNATURE_MESSAGE, SIGNATURE_MESSAGE_OPTIONS } = Locale.Account;
    return html`
      <h2>${SIGNATURE_MESSAGE}</h2>
      ${this.checkbox('includeSignatureOnReplyForward', SIGNATURE_MESSAGE_OPTIONS)}
      <div id="signatureHtml"></div>`;
  }
}
