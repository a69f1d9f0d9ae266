/*
 * Draws static notes for places that have no screen to show. A caller gives the panel a root and a
 * function that returns a template; the panel keeps that function as its `draw` option and mounts
 * itself, so the caller only has to destroy it. The exported functions at the end supply such
 * templates, one of them bound to a module letter.
 */
import { html, type TemplateResult } from 'lit-html';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { moduleTitle } from '../module-bar/moduleTitle';

interface PanelOptions extends PresenterOptions {
  draw(): TemplateResult;
}

/** A placeholder that explains why no screen is shown. Mounts on construction. */
export class InPlacePanel extends Presenter<PanelOptions> {
  constructor(root: HTMLElement, draw: () => TemplateResult) {
    super(root, { draw });
    this.mount();
  }

  protected template() {
    return this.options.draw();
  }
}

/** Placeholder for a module that is not implemented yet. */
export function absentModule(module: string | null | undefined): () => TemplateResult {
  // The title is looked up when the template is drawn, not when the function is made.
  return () => html`
    <section class="in-place icon-clock absent-module">
      <h3 aria-level="2">${fill(Locale.Shell.ABSENT.MODULE, { '{module}': moduleTitle(module) })}</h3>
      <p>${Locale.Shell.ABSENT.TEXT}</p>
    </section>`;
}

export const absentItem = () => html`
  <section class="in-place icon-clock wide nothing-open">
    <h3 aria-level="2">${Locale.Shell.ABSENT.ITEM}</h3>
    <p>${Locale.Shell.ABSENT.TEXT}</p>
  </section>`;

export const nothingOpen = () => html`
  <section class="in-place icon-left wide nothing-open"><h3 aria-level="2">${Locale.Lists.SELECT_ITEM}</h3></section>`;
