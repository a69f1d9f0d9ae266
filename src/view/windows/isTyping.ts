/** The user's last key or click. */
let lastPress: KeyboardEvent | PointerEvent | undefined;

/** Notes what the user presses, for `isTyping`. Returns a function that stops it. */
export function watchTyping(): () => void {
  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  const note = (press: KeyboardEvent | PointerEvent) => {
    lastPress = press;
  };
  document.addEventListener('keydown', note, options);
  document.addEventListener('pointerdown', note, options);
  return () => {
    listeners.abort();
    lastPress = undefined;
  };
}

const isTextField = (target: EventTarget | null): target is Element =>
  target instanceof Element && target.matches(':read-write');

/** Whether the next key is probably meant for a text: a text field has the focus, and the last key was no command. */
export const isTyping = (): boolean =>
  isTextField(document.activeElement) && lastPress !== undefined && !isCommand(lastPress);

function isCommand(press: KeyboardEvent | PointerEvent): boolean {
  if (!isTextField(press.target)) return !('key' in press && press.key === 'Tab');
  if (!('key' in press)) return false;
  // with Alt, the arrows go back and forward in the history
  if (press.key === 'Escape' || (press.altKey && press.key.startsWith('Arrow'))) return true;
  return press.key === 'Enter' && press.target instanceof HTMLInputElement;
}
