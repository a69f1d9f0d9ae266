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

/** Resolves when no word is being composed. Replacing the text would cut it off. */
export const composed = (): Promise<void> => word;
