/** Runs a script in the page, and goes on when it has run or could not be loaded. */
export const loadScript = (address: string): Promise<void> =>
  new Promise((done) => {
    const script = document.createElement('script');
    script.onload = script.onerror = () => done();
    script.src = address;
    document.head.append(script);
  });
