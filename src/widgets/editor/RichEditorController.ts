import { html, render } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { EditableArea } from './EditableArea';
import { EditorToolbar } from './EditorToolbar';
import { replaceContent } from './replaceContent';
import { desktopTools, phoneTools, type ToolName } from './tools';
import './RichEditorController.css';

export interface RichEditorOptions {
  /** The editor is appended to this element. The owner's template must leave its children alone. */
  target: HTMLElement;
  /** Sanitized like a paste. */
  content?: string | undefined;
  /** Replaces the default set. With an empty list there is no toolbar. */
  tools?: readonly ToolName[] | undefined;
  className?: string | undefined;
  /** The accessible name of the text; "Message" by default. */
  label?: string;
  /** Called after every edit by the user. It passes no HTML, since reading a long text on each key is slow. */
  onChange?(): void;
  /** Replaces what Shift+Tab does in the text. */
  onShiftTab?(): void;
}

const emptyContent = '<p></p>';

/** Of Hebrew, Arabic and the other scripts that run from right to left. */
const leftwardLetter = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/;

/**
 * The rich-text editor, ready as soon as it is constructed. Import it only from code that loads on demand.
 *
 * On wide screens the toolbar sticks to the top of the scrolling area. An owner with a sticky bar of its own sets
 * `--editor-toolbar-offset` to that bar's height.
 */
export class RichEditorController {
  readonly element = document.createElement('div');
  private readonly area: EditableArea;
  private readonly toolbar: EditorToolbar;

  constructor({ target, content, tools, className = '', label, onChange, onShiftTab }: RichEditorOptions) {
    this.element.className = `richEditor ${className}`.trim();
    // The toolbar is shown above the text but follows it in the Tab order, so Tab reaches it with the selection intact.
    render(
      html`
        <div class="editor-wrapper">
          <div id="editor" class="msg-body notranslate" translate="no" role="textbox" tabindex="0" aria-multiline="true"
            aria-label=${label ?? Locale.Editor.BODY}></div>
          <div class="editor-tools"></div>
        </div>`,
      this.element,
    );
    target.append(this.element);

    const text = this.element.querySelector<HTMLElement>('#editor')!;
    this.watchDirection(text);
    this.area = new EditableArea(text);
    this.setContent(content);
    this.toolbar = new EditorToolbar(this.element.querySelector('.editor-tools')!, {
      area: this.area,
      tools: tools ?? (App.mode === 'mobile' ? phoneTools : desktopTools),
    });
    if (this.toolbar.options.tools.length > 0) this.toolbar.mount();

    this.area.addEventListener('pathChange', () => this.toolbar.update());
    this.area.addEventListener('input', () => onChange?.());
    this.area.addEventListener('focus', () => this.showFocus());
    if (onShiftTab)
      this.area.setKeyHandler('Shift-Tab', (_editor, event) => {
        event.preventDefault();
        onShiftTab();
      });
  }

  /** Spares the browser from finding the direction of each paragraph until the text has letters that need it. */
  private watchDirection(text: HTMLElement): void {
    const observer = new MutationObserver((changes) => {
      const words = changes.flatMap(({ target, addedNodes }) => [
        target.nodeValue,
        ...Array.from(addedNodes, ({ textContent }) => textContent),
      ]);
      if (!leftwardLetter.test(words.join(''))) return;
      this.element.classList.add('bidirectional');
      observer.disconnect();
    });
    observer.observe(text, { childList: true, characterData: true, subtree: true });
  }

  /**
   * Replaces the text and the undo history. The cursor stays at the words where it was, or else stands at the start. Does
   * not call `onChange`.
   */
  setContent(content?: string | null): void {
    replaceContent(this.area, content || emptyContent);
  }

  /** The text as HTML; "<p></p>" when it is empty. Equivalent to what was set, but not always the same string. */
  getContent(): string {
    const content = this.area.getHTML();
    return content === '<p><br></p>' || content === '' ? emptyContent : content;
  }

  focus(): void {
    this.area.focus();
  }

  /** The browser does not scroll to a text that gets the focus below the window's end. */
  private showFocus(): void {
    const root = this.area.getRoot();
    if (root.getBoundingClientRect().top > window.innerHeight) root.scrollIntoView({ block: 'nearest' });
  }

  setReadOnly(isReadOnly: boolean): void {
    this.element.classList.toggle('readOnly', isReadOnly);
    this.area.setReadOnly(isReadOnly);
    this.toolbar.setDisabled(isReadOnly);
  }

  /** `getContent` still works afterwards. */
  destroy(): void {
    this.toolbar.destroy();
    this.area.destroy();
    this.element.remove();
  }
}
