type Place = Element | string;

const elementOf = (place: Place) => (typeof place === 'string' ? document.querySelector(place) : place);
const switchIn = (place: Place) => elementOf(place)?.querySelector<HTMLInputElement>('.onoffswitch-checkbox');

function boxIn(place: Place): Element | null | undefined {
  const element = elementOf(place);
  return switchIn(place) ?? element?.querySelector('.checkbox') ?? (element?.matches('.checkbox') ? element : null);
}

function setChecked(box: Element, isOn: boolean): void {
  if (box instanceof HTMLInputElement) box.checked = isOn;
}

/** Reads and sets checkboxes. Each method takes the checkbox, an ancestor, or a selector for either. */
export const Checkbox = {
  getCheckedValue: (place: Place): boolean => boxIn(place)?.classList.contains('checked') ?? false,

  setCheckedValue(place: Place, isOn: boolean): void {
    boxIn(place)?.classList.toggle('checked', isOn);
  },

  getValue: (place: Place): boolean => switchIn(place)?.checked ?? false,

  setValue(place: Place, isOn: boolean): void {
    const input = switchIn(place);
    if (input) input.checked = isOn;
  },

  toggle(place: Place): void {
    const input = switchIn(place);
    if (!input) return;
    input.checked = !input.checked;
    input.classList.toggle('checked', input.checked);
  },

  toggleChecked(place: Place): void {
    const box = boxIn(place);
    if (!box || box.classList.contains('disabled')) return;
    const isOn = box.classList.toggle('checked');
    // Deferred because the browser sets `checked` itself while it dispatches the click.
    setTimeout(() => setChecked(box, isOn), 10);
  },
};

/**
 * Toggles any clicked `.checkbox`; `single` siblings are mutually exclusive. Returns a function that removes the
 * listener.
 */
export function tickOnClick(): () => void {
  document.addEventListener('click', tickClicked);
  return () => document.removeEventListener('click', tickClicked);
}

function tickClicked({ target }: MouseEvent): void {
  const box = target instanceof Element && target.closest('.checkbox');
  if (!box) return;
  box.classList.toggle('checked');
  if (!box.classList.contains('single')) return;
  for (const other of box.parentElement?.children ?? []) {
    if (other === box) continue;
    other.classList.remove('checked');
    setChecked(other, false);
  }
}
