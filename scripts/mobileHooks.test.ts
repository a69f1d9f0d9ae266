import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import brands from '../mobile/brands.json' with { type: 'json' };

let projectRoot: string;

beforeEach(() => {
  projectRoot = mkdtempSync(join(tmpdir(), 'hooks-'));
});
afterEach(() => rmSync(projectRoot, { recursive: true }));

const read = (path: string) => readFileSync(join(projectRoot, path), 'utf8');

function write(path: string, text: string): void {
  mkdirSync(dirname(join(projectRoot, path)), { recursive: true });
  writeFileSync(join(projectRoot, path), text);
}

/** Loads a hook as the build tool does. The process exits at once, so that asynchronous work would be lost. */
function runHook(name: string, opts: object, APPID?: string) {
  const script = `
    const hook = require(${JSON.stringify(resolve(`mobile/www/hooks/${name}.js`))});
    if (typeof hook === 'function') hook(${JSON.stringify({ opts: { projectRoot, ...opts } })});
    process.exit();`;
  const env = { ...process.env, APPID };
  return spawnSync(process.execPath, ['-e', script], { cwd: projectRoot, env, encoding: 'utf8' });
}

describe('appIDwrite', () => {
  const path = 'www/config/ssourl.js';
  const shipped = readFileSync('public/config/ssourl.js', 'utf8');
  const run = (code?: string) => runHook('appIDwrite', {}, code);
  const declared = ({ appId, clientId }: typeof brands.partner) =>
    `\r\nvar APP_ID = "${appId}";\r\nvar CLIENT_ID = "${clientId}";`;

  function settingsOf(script: string): Record<string, unknown> {
    const settings = {};
    runInNewContext(script, settings);
    return settings;
  }

  beforeEach(() => {
    write('brands.json', JSON.stringify(brands));
    write(path, shipped);
  });

  it.each([undefined, '', 'nobrand'])('keeps the shipped APP_ID and all other settings for APPID %j', (code) => {
    expect(run(code).stdout).toContain('guid appended successfully.');
    expect(settingsOf(read(path))).toEqual({ ...settingsOf(shipped), CLIENT_ID: brands.nobrand.clientId });
  });

  it('declares both ids after the first statement, and keeps the copy to the window', () => {
    write(path, "var SSO_URL = '';\nvar APP_ID = 'old';\nwindow.APP_ID = APP_ID;\n");
    run('partner');
    expect(read(path)).toBe(`var SSO_URL = '';${declared(brands.partner)}\n\nwindow.APP_ID = APP_ID;\n`);
  });

  it('changes only the two values in later runs', () => {
    run('partner');
    const first = read(path);
    run('partner');
    expect(read(path)).toBe(first);
    run('quorvel');
    expect(read(path)).toBe(first.replace(declared(brands.partner), declared(brands.quorvel)));
    expect(settingsOf(read(path))).toMatchObject({ APP_ID: brands.quorvel.appId, CLIENT_ID: 'quorvel' });
  });

  it('takes no comment, string or longer name for a declaration', () => {
    const head = `// Don't edit; var APP_ID = 'a';\n/* var CLIENT_ID = 'b'; */\nvar SSO_URL = 'https://a.example/;';`;
    const tail = `\nvar GOOGLE_CLIENT_ID = 'g';\nvar NOTE = "\\" var CLIENT_ID = 'c';";\n`;
    write(path, `${head}${tail}var APP_ID = 'old'; var LAST = 1;`);
    run('partner');
    expect(read(path)).toBe(`${head}${declared(brands.partner)}${tail} var LAST = 1;`);
  });

  it('leaves one of several declarations', () => {
    write(path, "var APP_ID = 'a';\nvar CLIENT_ID = 'b';\nvar CLIENT_ID = 'c';");
    run('partner');
    expect(read(path)).toBe(`var APP_ID = "${brands.partner.appId}";\nvar CLIENT_ID = "partner";\n`);
  });

  it.each(['other', 'constructor'])('fails the build for the unknown brand "%s"', (code) => {
    expect(run(code)).toMatchObject({ status: 1, stderr: expect.stringContaining('nobrand, partner, quorvel') });
    expect(read(path)).toBe(shipped);
  });

  it.each([
    ['brands.json', 1],
    [path, 0],
  ])('reports a missing %s, and exits with %i', (missing, status) => {
    rmSync(join(projectRoot, missing));
    expect(run()).toMatchObject({ status, stdout: '', stderr: expect.stringContaining(missing) });
  });
});

describe('androidIntentFilter', () => {
  const path = 'platforms/android/app/src/main/AndroidManifest.xml';
  const run = (platforms = ['android']) => runHook('androidIntentFilter', { platforms });
  const activity = '<activity android:label="@string/activity_name">';
  const filter =
    '<intent-filter><action android:name="android.intent.action.SEND" />' +
    '<action android:name="android.intent.action.SEND_MULTIPLE" />' +
    '<category android:name="android.intent.category.DEFAULT" /><data android:mimeType="*/*" /></intent-filter>';

  it.each([
    ['one line', [activity]],
    ['several lines', ['<activity', 'android:label="@string/activity_name"', 'android:exported="true">']],
  ])('adds the filter once, below a start tag of %s', (_, startTag) => {
    write(path, ['<manifest>', ...startTag, '</activity>', '</manifest>'].join('\r\n'));
    run();
    run();
    expect(read(path)).toBe(['<manifest>', ...startTag, filter, '</activity>', '</manifest>'].join('\n'));
  });

  it.each([
    ['the share action', `<action\r\n android:name = 'android.intent.action.SEND_MULTIPLE'/>`, ['android']],
    ['the guard scheme', '<data android:scheme="quorvel-share" />', ['android']],
    ['no Android target', '', ['ios']],
  ])('changes nothing with %s', (_, content, platforms) => {
    const manifest = `${activity}\r\n${content}</activity>`;
    write(path, manifest);
    expect(run(platforms).status).toBe(0);
    expect(read(path)).toBe(manifest);
  });

  it('fails without a manifest, and without a main activity', () => {
    expect(run().status).toBe(1);
    write(path, '<manifest />');
    expect(run()).toMatchObject({ status: 1, stderr: expect.stringContaining('has no activity labelled') });
  });
});

describe('codesignfix', () => {
  const path = 'platforms/ios/cordova/build.xcconfig';
  const original = 'SWIFT_VERSION = 5';
  const buildConfig = 'build.json';
  const release = { developmentTeam: 'RELEASE123' };
  const debug = { developmentTeam: 'DEBUG45678' };
  const ios = (options?: object) => ({ platforms: ['ios'], options });

  beforeEach(() => write(path, original));

  it.each([
    ['a release build', ios({ buildConfig, release: true }), { release, debug }, '\nDEVELOPMENT_TEAM = RELEASE123'],
    ['a debug build', ios({ buildConfig }), { release, debug }, '\nDEVELOPMENT_TEAM = DEBUG45678'],
    ['a debug build with only a release team', ios({ buildConfig }), { release }, ''],
    ['a configuration without iOS', ios({ buildConfig }), undefined, ''],
    ['no configuration file', ios({}), { debug }, ''],
    ['no options', ios(), { debug }, ''],
    ['no iOS target', { platforms: ['android'], options: { buildConfig } }, { debug }, ''],
  ])('names at most one team after two runs with %s', (_, opts, teams, added) => {
    write(buildConfig, JSON.stringify({ ios: teams }));
    expect([runHook('codesignfix', opts).status, runHook('codesignfix', opts).status]).toEqual([0, 0]);
    expect(read(path)).toBe(original + added);
  });

  it('fails when the configuration file cannot be loaded', () => {
    expect(runHook('codesignfix', ios({ buildConfig })).status).toBe(1);
  });
});
