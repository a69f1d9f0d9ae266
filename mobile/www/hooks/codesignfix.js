// Writes the signing team of the build type into the iOS build configuration, unless that names a team already.
const { appendFileSync, readFileSync } = require('node:fs');
const { resolve } = require('node:path');

const xcconfigPath = 'platforms/ios/cordova/build.xcconfig';

module.exports = function codesignfix({ opts }) {
  const { platforms, projectRoot, options } = opts;
  if (!platforms?.includes('ios') || !options?.buildConfig) return;
  const buildConfig = JSON.parse(readFileSync(resolve(projectRoot, options.buildConfig), 'utf8'));
  const team = buildConfig.ios?.[options.release ? 'release' : 'debug']?.developmentTeam;
  if (!team || readFileSync(xcconfigPath, 'utf8').includes('DEVELOPMENT_TEAM')) return;
  appendFileSync(xcconfigPath, `\nDEVELOPMENT_TEAM = ${team}`);
};
