// Gives the phone's shell project the files of `shells` and the version of the app. May run again and again.
import { cpSync, globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
const [major, minor, patch] = version.match(/\d+/g).map(Number);
/** The stores take a new app only with a higher number: 1.2.0 is 1002000. */
const build = (major * 1000 + minor) * 1000 + patch;

const shells = {
  android: {
    frameworkPictures: 'android/app/src/main/res/**/{ic_launcher,splash}*',
    finish() {
      edit('android/app/build.gradle', [
        [/versionName .*/, `versionName "${version}"`],
        [/versionCode .*/, `versionCode ${build}`],
      ]);
      // Where a web view that is too old leads. An iPhone may open it for any link out of the app.
      edit('android/app/src/main/assets/capacitor.config.json', [
        [/("server": .*, )?"webDir"/, '"server": { "errorPath": "update.html" }, "webDir"'],
      ]);
    },
  },
  ios: {
    frameworkPictures: 'ios/App/App/Assets.xcassets/**/{AppIcon-,splash-}*',
    finish() {
      const project = 'ios/App/App.xcodeproj/project.pbxproj';
      edit(project, [
        [/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version};`],
        [/CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${build};`],
      ]);
      // The project lists its files, this one as it does config.xml, under numbers of its own.
      if (readFileSync(project, 'utf8').includes('PrivacyInfo')) return;
      const entry = (line) =>
        line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD976', '2FAD977');
      edit(project, [[/.* config\.xml .*\n/g, (line) => line + entry(line)]]);
    },
  },
};

function edit(file, changes) {
  let text = readFileSync(file, 'utf8');
  for (const [old, now] of changes) {
    if (text.search(old) < 0) throw new Error(`${file} has no ${old}`);
    text = text.replace(old, now);
  }
  writeFileSync(file, text);
}

const platform = process.argv[2];
const { frameworkPictures, finish } = shells[platform];
for (const file of globSync(frameworkPictures)) rmSync(file);
cpSync(`shells/${platform}`, platform, { recursive: true });
finish();
