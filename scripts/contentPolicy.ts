import { loadEnv, type Plugin } from 'vite';

const policy = (scriptOrigins: string[]): string =>
  [
    ['script-src', "'self'", ...scriptOrigins],
    ['object-src', "'none'"],
    ['base-uri', "'none'"],
    ['require-trusted-types-for', "'script'"],
    ['trusted-types', 'default', 'lit-html', 'dompurify'],
  ]
    .map((rule) => rule.join(' '))
    .join('; ');

/**
 * Adds the Content Security Policy to the pages: Trusted Types, and scripts only from our own origin and from those in the
 * variable `SCRIPT_ORIGINS`, separated by spaces. It comes from the environment or from `.env.local`.
 */
export function contentPolicy(): Plugin {
  let scriptOrigins: string[];
  return {
    name: 'content-policy',
    config({ envDir }, { mode }) {
      const { SCRIPT_ORIGINS = '' } = loadEnv(mode, envDir || '.', 'SCRIPT_ORIGINS');
      scriptOrigins = SCRIPT_ORIGINS.split(' ').filter(Boolean);
      return { define: { SCRIPT_ORIGINS: JSON.stringify(scriptOrigins) } };
    },
    transformIndexHtml: () => [
      {
        tag: 'meta',
        attrs: { 'http-equiv': 'Content-Security-Policy', content: policy(scriptOrigins) },
        injectTo: 'head-prepend',
      },
    ],
  };
}
