import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Checkbox, tickOnClick } from './Checkbox';
import '../styles/index.css';

let stop: () => void;
beforeEach(() => {
  stop = tickOnClick();
});
afterEach(() => {
  stop();
  document.body.replaceChildren();
});

it('finds the box: a switch first, then a checkbox inside, then the element itself', () => {
  document.body.innerHTML = `
    <div id="a"><i class="checkbox checked"></i><input type="checkbox" class="onoffswitch-checkbox"></div>
    <div id="b"><i class="checkbox checked"></i></div>
    <i id="c" class="checkbox checked"></i>
    <i id="d" class="checked"></i>`;
  expect(['#a', '#b', '#c', '#d', '#e'].map(Checkbox.getCheckedValue)).toEqual([false, true, true, false, false]);
});

it('sets and toggles a switch', async () => {
  document.body.innerHTML = '<div id="a"><input type="checkbox" class="onoffswitch-checkbox"></div>';
  Checkbox.setValue('#a', true);
  expect(Checkbox.getValue('#a')).toBe(true);
  Checkbox.toggle('#a');
  expect([Checkbox.getValue('#a'), Checkbox.getCheckedValue('#a')]).toEqual([false, false]);
  Checkbox.toggleChecked('#a');
  expect([Checkbox.getValue('#a'), Checkbox.getCheckedValue('#a')]).toEqual([false, true]);
  await vi.waitFor(() => expect(Checkbox.getValue('#a')).toBe(true));
  document.querySelector('input')!.classList.add('disabled');
  Checkbox.toggleChecked('#a');
  expect(Checkbox.getCheckedValue('#a')).toBe(true);
});

it('checks a clicked box, and only one of the "single" boxes at a time', () => {
  document.body.innerHTML = '<p><input type="checkbox" class="checkbox single"><i class="checkbox single"></i></p>';
  const boxes = [...document.querySelectorAll<HTMLElement>('.checkbox')];
  const ticked = () => boxes.map((box) => box.classList.contains('checked'));
  boxes[0]!.click();
  expect(ticked()).toEqual([true, false]);
  boxes[1]!.click();
  expect(ticked()).toEqual([false, true]);
  expect((boxes[0] as HTMLInputElement).checked).toBe(false);
  boxes[1]!.click();
  expect(ticked()).toEqual([false, false]);
});

it('fills a box as its input is checked, or as its class says where it is no input', () => {
  document.body.innerHTML = `
    <input type="checkbox" class="checkbox" checked><input type="checkbox" class="checkbox">
    <i class="checkbox"></i><i class="checkbox"></i>`;
  const boxes = [...document.querySelectorAll<HTMLElement>('.checkbox')];
  const [ticked, unticked, ...others] = boxes.map((box) => getComputedStyle(box).backgroundColor);
  expect(ticked).not.toBe(unticked);
  expect(others).toEqual([unticked, unticked]);
  for (const box of [boxes[0]!, boxes[2]!]) box.click();
  expect(boxes.map((box) => getComputedStyle(box).backgroundColor)).toEqual([unticked, unticked, ticked, unticked]);
});

it('sets the checked class of the box inside an element', () => {
  const label = document.createElement('label');
  label.innerHTML = '<span class="checkbox"></span>';
  Checkbox.setCheckedValue(label, true);
  expect(label.firstElementChild?.className).toBe('checkbox checked');
  Checkbox.setCheckedValue(label, false);
  expect(Checkbox.getCheckedValue(label)).toBe(false);
});
