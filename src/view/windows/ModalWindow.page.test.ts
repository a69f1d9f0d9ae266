import { html } from 'lit-html';
import { afterEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ModalWindow, type ModalWindowOptions } from './ModalWindow';

class Question extends ModalWindow<ModalWindowOptions, [answer: string]> {
  protected body() {
    return html`<p>Really?</p>`;
  }
  protected override buttons() {
    return [
      { label: 'No', onClick: () => this.close('no') },
      { label: 'Yes', primary: true, onClick: () => this.close('yes') },
    ];
  }
}

const open: Question[] = [];
const calls: unknown[][] = [];

function ask(options?: ModalWindowOptions): Question {
  const question = new Question(options);
  question.on('close', (...answer) => calls.push(answer));
  question.show();
  open.push(question);
  return question;
}

const press = (label: string) =>
  userEvent.click([...open.at(-1)!.root.querySelectorAll('button')].find((one) => one.textContent === label)!);

afterEach(() => {
  for (const question of open.splice(0)) question.destroy();
  calls.length = 0;
});

it.each([
  ['a button', () => press('Yes'), ['yes']],
  ['the close icon', () => press('Close'), []],
  ['Escape', () => userEvent.keyboard('{Escape}'), []],
])('reports its result once when closed by %s', async (_, act, result) => {
  const question = ask({ title: 'Title' });
  await act();
  question.close('late');
  await new Promise((done) => setTimeout(done));
  expect([calls, question.root.isConnected]).toEqual([[result], false]);
});

it.each([
  [{ title: 'Title' }, 'Title', ['Close', 'No', 'Yes']],
  [{ title: 'Title', noheader: true, hideCloseIcon: true }, 'Title', ['No', 'Yes']],
  [{ title: 'Title', noheaderbar: true }, 'Really?', ['No', 'Yes']],
])('renders the requested parts and always has an accessible name: %o', (options, name, buttons) => {
  const { root } = ask(options);
  const title = root.querySelector('h2');
  expect(document.getElementById(root.getAttribute('aria-labelledby')!)?.textContent).toBe(name);
  expect([...root.querySelectorAll('button')].map((button) => button.textContent)).toEqual(buttons);
  expect(title?.classList.contains('visually-hidden') ?? false).toBe('noheader' in options);
});

it.each([
  ['a question', { title: 'Title' }, html`It cannot be undone.<p>Really?</p>`, 'It cannot be undone. Really?'],
  ['a question whose text is its name', {}, html`<p>Really?</p>`, ''],
  ['a form', { title: 'Title' }, html`<p>Why?</p><label>Reason <input></label>`, 'Why?'],
  ['a form that repeats its title', { title: 'Title' }, html`<p aria-hidden="true">Title</p><button>Draw</button>`, ''],
  ['a long list', { title: 'Title' }, html`<ul><li>Ann</li><li>Bob</li></ul>`, ''],
])('has its text read with its title, but no fields or lists: %s', (_, options, body, description) => {
  class Window extends ModalWindow {
    protected body = () => body;
  }
  const question = new Window(options);
  question.show();
  expect(question.root).toHaveAccessibleDescription(description);
  question.destroy();
});

it.each([true, false])('stacks its buttons if asked to: %s', (verticalButtons) => {
  const { root } = ask({ verticalButtons });
  expect(root.querySelector('footer')!.classList.contains('vertical-buttons')).toBe(verticalButtons);
});
