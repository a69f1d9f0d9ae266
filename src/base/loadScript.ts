/** Loads a script. Resolves when it has run or has failed to load. */
export const loadScript = (address: string): Promise<void> =>
  new Promise((done) => {
    const script = document.createElement('script');
    script.onload = script.onerror = () => done();
    script.src = address;
    document.head.append(script);
  });
