import type { Plugin } from 'vite';

/** Adds the Content Security Policy to the pages: scripts only from our own and the given origins, and Trusted Types. */
export function contentPolicy(scriptOrigins: string[]): Plugin {
  const policy = [
    ['script-src', "'self'", ...scriptOrigins],
    ['object-src', "'none'"],
    ['base-uri', "'none'"],
    ['require-trusted-types-for', "'script'"],
    ['trusted-types', 'default', 'lit-html', 'dompurify'],
  ];
  const content = policy.map((rule) => rule.join(' ')).join('; ');
  return {
    name: 'content-policy',
    transformIndexHtml: () => [
      { tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' },
    ],
  };
}
