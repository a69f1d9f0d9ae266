import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

const sources = import.meta.glob<string>(
  [
    '../src/{view,features/sign-in,features/notices}/**/*.ts',
    '../src/widgets/{branding,passwords}/*.ts',
    '!**/dormant/**',
    '!**/*.test.ts',
  ],
  { query: '?raw', import: 'default', eager: true },
);

it('has every icon that can show before the main page’s styles have loaded', () => {
  const drawn: string[] = readFileSync('src/view/styles/visitorIcons.css', 'utf8').match(/(?<=\.)icon-[\w-]+/g) ?? [];
  const used = Object.values(sources).flatMap((source) => source.match(/(?<=["'` ])icon-[a-z][\w-]*/g) ?? []);
  expect(used).toContain('icon-circle-lock');
  expect(used.filter((name) => !drawn.includes(name))).toEqual([]);
});
