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
  readonly calls: string[] = [];

  protected template() {
    return this.options.draw?.() ?? html`plain`;
  }
  protected override onStateChanged(value: State['appState']) {
    this.calls.push(`state ${value.error}`);
  }
  protected override onMount() {
    this.calls.push('mount');
  }
  protected override onUpdated() {
    this.calls.push('updated');
  }
  protected override onUnMount() {
    this.calls.push('unmount');
  }
  protected override onDestroy() {
    this.calls.push('destroy');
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

it('neither renders into nor clears an element that another presenter has taken over', () => {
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
  expect(list.calls).toEqual(['mount', 'unmount', 'destroy']);

  loader.hide();
  expect(root.className).toBe('shared loader hide');
  loader.destroy();
  expect([root.childNodes.length, root.className]).toEqual([0, 'shared']);
});

it('does not render into an externally cleared element until it is mounted again', () => {
  const presenter = make();
  presenter.mount();
  root.replaceChildren('foreign');
  presenter.update();
  expect(root.textContent).toBe('foreign');
  presenter.mount();
  expect(root.textContent).toBe('plain');
});

it('preserves a nested presenter when it re-renders', () => {
  let count = 1;
  const outer = make({ draw: () => html`<b>${count}</b><div></div>` });
  outer.mount();
  const inner = make({ draw: () => html`inner` }, root.querySelector('div')!);
  inner.mount();
  count = 2;
  outer.update();
  expect(root.textContent).toBe('2inner');
  inner.update();
  expect(inner.calls).toEqual(['mount', 'updated']);
});

it('re-renders when the watched state or the language changes, until destroyed', () => {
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
  expect(presenter.calls).toEqual(['mount', 'state lost', 'updated']);
  expect(bystander.calls).toEqual(['mount']);

  putTexts(Locale, { Notification: { CONFIRM_BUTTON: 'Ja' } });
  expect(root.textContent).toBe('lost Ja');

  let isDone = false;
  presenter.destroy(() => {
    isDone = true;
  });
  presenter.calls.length = 0;
  useEnglish();
  store.dispatch({ type: 'REQUEST_ERROR', error: 'again' });
  vent.pub('load:locale');
  presenter.mount();
  expect([isDone, presenter.calls, root.childNodes.length]).toEqual([true, [], 0]);
});
