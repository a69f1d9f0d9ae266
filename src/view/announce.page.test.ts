import { expect, it } from 'vitest';
import { announce } from './announce';

const said = () => [...document.querySelectorAll('[role=log] p')].map(({ textContent }) => textContent);
const wait = (duration: number) => new Promise((done) => setTimeout(done, duration));

it('lets the focus arrive first where it is lost, since a screen reader stops for it, but says a text without one too', async () => {
  document.body.innerHTML = '<button>Next</button>';
  const button = document.querySelector('button')!;
  announce('Sent');
  await wait(300);
  expect(said()).toEqual([]);
  button.focus();
  await expect.poll(said).toEqual(['Sent']);
  button.blur();
  announce('Saved');
  await expect.poll(said, { timeout: 3000 }).toEqual(['Sent', 'Saved']);
  await wait(1000);
  button.focus();
  expect(said()).toEqual(['Sent', 'Saved']);
});
