import { html, type TemplateResult } from 'lit-html';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { addSlices, type State, store } from '#app/store';
import { vent } from '#base/bus';
import { Locale, localeSlice, putTexts } from '#locale/Locale';
import { useEnglish } from '#locale/testing/useEnglish';
import { Presenter, type PresenterOptions } from './Presenter';

addSlices({ locale: localeSlice });

interface Options extends PresenterOptions {
  draw?: () => TemplateResult;
}

class TestPresenter extends Presenter<Options> {
  readonly heard: string[] = [];

  protected template() {
    return this.options.draw?.() ?? html`plain`;
  }
  protected override onStateChanged(value: State['appState']) {
    this.heard.push(`state ${value.error}`);
  }
  protected override onMount() {
    this.heard.push('mount');
  }
  protected override onUpdated() {
    this.heard.push('updated');
  }
  protected override onUnMount() {
    this.heard.push('unmount');
  }
  protected override onDestroy() {
    this.heard.push('destroy');
  }
}

let root: HTMLElement;
const made: TestPresenter[] = [];

function make(options: Options = {}, element = root): TestPresenter {
  const presenter = new TestPresenter(element, options);
  made.push(presenter);
  return presenter;
}

beforeEach(() => {
  root = document.createElement('div');
  document.body.append(root);
});

afterEach(() => {
  for (const presenter of made.splice(0)) presenter.destroy();
  root.remove();
});

it('takes turns with others in one element; the one behind draws nothing and takes nothing away', () => {
  const list = make({ draw: () => html`list ${Locale.Lists.SERVER_ERROR}`, className: 'shared list  long' });
  const loader = make({ draw: () => html`loader`, className: 'loader' });
  root.className = 'shared';
  list.mount();
  expect(root.className).toBe('shared list long');
  loader.mount();
  expect([root.textContent, root.className]).toEqual(['loader', 'shared loader']);

  list.update();
  list.hide();
  list.destroy();
  expect([root.textContent, root.className]).toEqual(['loader', 'shared loader']);
  expect(list.heard).toEqual(['mount', 'unmount', 'destroy']);

  loader.hide();
  expect(root.className).toBe('shared loader hide');
  loader.destroy();
  expect([root.childNodes.length, root.className]).toEqual([0, 'shared']);
});

it('stays silent in an element that somebody emptied, until it is mounted again', () => {
  const presenter = make();
  presenter.mount();
  root.replaceChildren('foreign');
  presenter.update();
  expect(root.textContent).toBe('foreign');
  presenter.mount();
  expect(root.textContent).toBe('plain');
});

it('leaves a presenter inside its template alone when it draws again', () => {
  let count = 1;
  const outer = make({ draw: () => html`<b>${count}</b><div></div>` });
  outer.mount();
  const inner = make({ draw: () => html`inner` }, root.querySelector('div')!);
  inner.mount();
  count = 2;
  outer.update();
  expect(root.textContent).toBe('2inner');
  inner.update();
  expect(inner.heard).toEqual(['mount', 'updated']);
});

it('draws again when the watched part of the store or the language changes, and no more after its end', () => {
  const presenter = make({
    state: ({ appState }) => appState,
    draw: () => html`${store.getState().appState.error} ${Locale.Notification.CONFIRM_BUTTON}`,
  });
  const bystander = make({}, document.createElement('div'));
  bystander.mount();
  presenter.mount();
  vent.on('load:locale', presenter.update, presenter);

  store.dispatch({ type: 'REQUEST_ERROR', error: 'lost' });
  expect(root.textContent).toBe('lost Yes');
  expect(presenter.heard).toEqual(['mount', 'state lost', 'updated']);
  expect(bystander.heard).toEqual(['mount']);

  putTexts(Locale, { Notification: { CONFIRM_BUTTON: 'Ja' } });
  expect(root.textContent).toBe('lost Ja');

  let isDone = false;
  presenter.destroy(() => {
    isDone = true;
  });
  presenter.heard.length = 0;
  useEnglish();
  store.dispatch({ type: 'REQUEST_ERROR', error: 'again' });
  vent.pub('load:locale');
  presenter.mount();
  expect([isDone, presenter.heard, root.childNodes.length]).toEqual([true, [], 0]);
});
