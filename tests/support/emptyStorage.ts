// Vitest setup file: page tests that run one after another share a browser, which keeps what the last one has stored.
localStorage.clear();
sessionStorage.clear();
