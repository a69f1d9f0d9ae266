import { expect, it } from 'vitest';
import { checkImports } from './layers.mjs';

it.each([
  ['features/compose/index.ts', "import { a } from '../messages/index';", 'features may not import each other'],
  ['features/compose/a/b.ts', "await import('#features/messages/index');", 'features may not import each other'],
  ['model/files/a.ts', "import type { Presenter } from '#view/Presenter';", 'model may not import view'],
  ['view/a.ts', "export { a } from '#list/a';", 'view may not import list'],
  ['view/a.ts', "import { vent } from '../base/bus';", 'use the alias #base/'],
  ['view/a.ts', "import { b } from '#view/b';", 'imports inside a layer are relative'],
  ['start/a.ts', "import { b } from '../../portal/b';", 'leaves the layers'],
  ['view/a.ts', "import '#app/Globals';", 'only CSS may be imported without a name'],
  ['view/a.ts', "import 'dayjs/locale/de';", 'only CSS may be imported without a name'],
  ['view/a.ts', "import type {} from './events';", 'only CSS may be imported without a name'],
  ['view/a.ts', "import { b } from './dormant/b';", 'move dormant code before you use it'],
  ['helpers/a.ts', '', 'is in no layer'],
])('refuses in %s: %s', (file, code, problem) => {
  expect(checkImports(file, code)).toEqual([expect.stringContaining(problem)]);
});

it.each([
  ['features/brand-new/a/b.ts', "import { c } from '../c';\nimport { d } from '#widgets/d';"],
  ['view/dormant/a.ts', "import { b } from '#base/dormant/b';"],
  ['view/a.test.ts', "import { b } from './dormant/b';"],
  ['start/a.ts', "import { b } from '#features/messages/index';\nimport '../view/styles/index.css';"],
  ['base/a.ts', "/**\n * `import('#features/messages/index')`\n */"],
])('allows in %s: %s', (file, code) => {
  expect(checkImports(file, code)).toEqual([]);
});
