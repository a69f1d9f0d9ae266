// Makes the Android app a share target for one or several files of any type.
const { readFileSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

const manifestPath = 'platforms/android/app/src/main/AndroidManifest.xml';

const shareFilter = [
  '<intent-filter>',
  '<action android:name="android.intent.action.SEND" />',
  '<action android:name="android.intent.action.SEND_MULTIPLE" />',
  '<category android:name="android.intent.category.DEFAULT" />',
  '<data android:mimeType="*/*" />',
  '</intent-filter>',
].join('');

const shareAction = /android:name\s*=\s*["']android\.intent\.action\.SEND_MULTIPLE["']/;

/** A manifest with this scheme opts out of the hook. */
const guardScheme = /android:scheme\s*=\s*["']quorvel-share["']/;

/** From the main activity's label to the end of its start tag, which may span several lines. */
const mainActivity = /@string\/activity_name[^>]*>/;

module.exports = function androidIntentFilter({ opts }) {
  if (!opts.platforms?.includes('android')) return;
  const path = join(opts.projectRoot, manifestPath);
  const manifest = readFileSync(path, 'utf8');
  if (shareAction.test(manifest) || guardScheme.test(manifest)) return;
  if (!mainActivity.test(manifest)) throw new Error(`${manifestPath} has no activity labelled @string/activity_name.`);
  writeFileSync(path, manifest.replaceAll('\r\n', '\n').replace(mainActivity, `$&\n${shareFilter}`));
};
