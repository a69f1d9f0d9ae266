let word = Promise.resolve();

/**
 * Follows the words that are composed with an input method, as in Japanese and on many phones. Returns a function that
 * stops it.
 */
export function followComposition(): () => void {
  const listeners = new AbortController();
  const { signal } = listeners;
  const onStart = () => {
    word = new Promise((resolve) => {
      // a field that is removed meanwhile reports no end
      for (const end of ['compositionend', 'focusin', 'focusout'])
        document.addEventListener(end, () => resolve(), { once: true, signal });
      signal.addEventListener('abort', () => resolve());
    });
  };
  document.addEventListener('compositionstart', onStart, { signal });
  return () => listeners.abort();
}

/**
 * Whether a key only serves the composition of a word, as Enter does when it ends one. Every handler of keys that are
 * pressed in a text field asks this. Safari sends that Enter after the composition, and marks it with the key code alone.
 */
export const isForInputMethod = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === 229;

/** Resolves when no word is being composed. Replacing the text would cut it off. */
export const composed = (): Promise<void> => word;
