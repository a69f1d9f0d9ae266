import { type ChildPart, nothing } from 'lit-html';
import { Directive, directive } from 'lit-html/directive.js';
import { clearPart, setCommittedValue } from 'lit-html/directive-helpers.js';

class Renewed extends Directive {
  private key: unknown = nothing;

  render(_key: unknown, content: unknown) {
    return content;
  }

  override update(part: ChildPart, [key, content]: Parameters<this['render']>) {
    if (key !== this.key) {
      clearPart(part);
      setCommittedValue(part);
      this.key = key;
    }
    return content;
  }
}

/**
 * Renders the content into new elements when `key` changes. Unlike lit-html's own `keyed`, it disconnects the directives
 * of the old elements, whose subscriptions would keep them in memory.
 */
export const renewed = directive(Renewed);
