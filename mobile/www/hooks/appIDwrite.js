// Writes APP_ID and CLIENT_ID of the brand that the environment variable APPID names into the settings file.
// It runs when it is loaded, and synchronously, because the build tool packs the file right afterwards.
const { readFileSync, writeFileSync } = require('node:fs');

const settingsPath = 'www/config/ssourl.js';

const commentOrString = /\/\/.*|\/\*[\s\S]*?\*\/|(["'`])(?:\\[\s\S]|(?!\1)[^\\])*\1/g;

/** Throws for an unknown brand, so that no app is built with the ids of another. */
function chooseBrand(code) {
  const brands = JSON.parse(readFileSync('brands.json', 'utf8'));
  const codes = Object.keys(brands);
  if (!codes.includes(code)) throw new Error(`APPID "${code}" is not in brands.json. Known: ${codes.join(', ')}.`);
  return brands[code];
}

/** Blanks out comments and the content of strings. Everything else keeps its position. */
function codeOf(script) {
  return script.replace(commentOrString, (text, quote) =>
    quote ? quote + ' '.repeat(text.length - 2) + quote : ' '.repeat(text.length),
  );
}

/** The positions of the declarations of a setting that holds a string. */
function findDeclarations(script, name) {
  const pattern = new RegExp(`\\b(?:var|let|const)\\s+${name}\\b(?:\\s*=\\s*(["'\`]) *\\1)?(?: *;)?`, 'g');
  return [...codeOf(script).matchAll(pattern)].map(({ 0: text, index }) => ({
    start: index,
    end: index + text.length,
  }));
}

/** Puts `replacement` in the place of the setting's first declaration, and removes any others. */
function replaceDeclarations(script, name, replacement) {
  return findDeclarations(script, name).reduceRight(
    (text, { start, end }, index) => text.slice(0, start) + (index === 0 ? replacement : '') + text.slice(end),
    script,
  );
}

const declaration = (name, value) => `var ${name} = ${JSON.stringify(value)};`;

function withBrand(original, { appId, clientId }) {
  const settings = Object.entries({ APP_ID: appId, CLIENT_ID: clientId });
  const isBranded = settings.every(([name]) => findDeclarations(original, name).length > 0);
  let script = original;
  for (const [name, value] of settings)
    script = replaceDeclarations(script, name, isBranded ? declaration(name, value) : '');
  if (isBranded) return script;

  const firstStatementEnd = codeOf(script).indexOf(';') + 1 || script.length;
  const lines = settings.map(([name, value]) => `\r\n${declaration(name, value)}`).join('');
  return script.slice(0, firstStatementEnd) + lines + script.slice(firstStatementEnd);
}

const brand = chooseBrand(process.env.APPID || 'nobrand');
try {
  writeFileSync(settingsPath, withBrand(readFileSync(settingsPath, 'utf8'), brand));
  console.log('guid appended successfully.');
} catch (error) {
  console.error(`${settingsPath} was not changed: ${error.message}`);
}
