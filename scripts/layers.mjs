// Checks the direction of every import in src/: static, dynamic and type-only.
import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { fileURLToPath } from 'node:url';

/** A layer may import from itself and from the layers before it. Each folder of `features` is isolated from the others. */
const layers = ['base', 'app', 'service', 'locale', 'model', 'view', 'list', 'widgets', 'features', 'start'];

const importPattern = /\b(?:from|import|import\(|declare module)\s*'([#.][^']*)'/g;

/** Imports that bind no name, and so can only be there for a side effect. CSS is exempt. */
const namelessImportPattern = /^import\s*(?:(?:type\s*)?\{\s*\}\s*from\s*)?'([^']*)(?<!\.css)'/gm;

/** The layer of a path below `src/`, with the folder under it, which in `features` names the feature. */
function locate(path) {
  const [layer, folder] = path.split('/');
  return { layer, folder, rank: layers.indexOf(layer) };
}

function problemOf(file, specifier) {
  const isAlias = specifier.startsWith('#');
  const from = locate(file);
  const to = locate(isAlias ? specifier.slice(1) : posix.join(posix.dirname(file), specifier));

  if (to.rank < 0) return 'leaves the layers';
  if (specifier.includes('/dormant/') && !/\/dormant\/|\.test\.ts$/.test(file))
    return 'move dormant code before you use it';
  if (to.rank > from.rank) return `${from.layer} may not import ${to.layer}`;
  if (from.layer === 'features' && to.layer === 'features' && from.folder !== to.folder)
    return 'features may not import each other';
  if (from.layer === to.layer) return isAlias ? 'imports inside a layer are relative' : undefined;
  return isAlias || specifier.endsWith('.css') ? undefined : `use the alias #${to.layer}/`;
}

/** One line for each forbidden import in `code`. `file` is its path below `src/`. */
export function checkImports(file, code) {
  if (locate(file).rank < 0) return [`src/${file}: is in no layer`];
  const withoutComments = code.replace(/^\s*(\/\/|\/?\*).*$/gm, '');
  const nameless = [...withoutComments.matchAll(namelessImportPattern)].map(
    ([, specifier]) => `src/${file}: '${specifier}': only CSS may be imported without a name`,
  );
  const misdirected = [...withoutComments.matchAll(importPattern)].flatMap(([, specifier]) => {
    const problem = problemOf(file, specifier);
    return problem ? [`src/${file}: '${specifier}': ${problem}`] : [];
  });
  return [...nameless, ...misdirected];
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const problems = readdirSync('src', { recursive: true })
    .filter((file) => file.endsWith('.ts'))
    .flatMap((file) => checkImports(file.replaceAll('\\', '/'), readFileSync(`src/${file}`, 'utf8')));
  for (const problem of problems) console.error(problem);
  process.exitCode = problems.length > 0 ? 1 : 0;
}
