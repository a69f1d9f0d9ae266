import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

it('documents every deployment setting that the application declares', () => {
  const declared = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts'))
    .flatMap((file) => [
      ...readFileSync(`src/${file}`, 'utf8').matchAll(/^( *)(?:export )?interface Settings \{$(.*?)^\1\}/gms),
    ])
    .flatMap(([, , members]) => members!.match(/(?<=^ +)[A-Z]\w+(?=\??:)/gm) ?? []);
  const guide = readFileSync('docs/deployment.md', 'utf8');

  expect(declared).toContain('SSO_URL');
  expect(declared.filter((name) => !guide.includes(`\`${name}\``))).toEqual([]);
});

it('shows a journey as it is', () => {
  expect(readFileSync('tests/README.md', 'utf8')).toContain(
    readFileSync('tests/messages/newMessage.journey.ts', 'utf8'),
  );
});
