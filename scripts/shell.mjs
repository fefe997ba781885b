// Gives the phone's shell project the app's version, and the permissions with what the user is told of them.
import { readFileSync, writeFileSync } from 'node:fs';

const permissions = [
  {
    why: '用于拍摄设备照片、扫描条码和二维码',
    ios: ['NSCameraUsageDescription'],
    android: ['CAMERA'],
  },
  {
    why: '用于从相册选择要上传的照片',
    ios: ['NSPhotoLibraryUsageDescription', 'NSPhotoLibraryAddUsageDescription'],
    android: ['READ_MEDIA_IMAGES'],
  },
  {
    why: '用于接单、签到时定位，并在工作时间上报您的位置',
    ios: ['NSLocationWhenInUseUsageDescription', 'NSLocationAlwaysAndWhenInUseUsageDescription'],
    android: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
  },
  {
    why: '用于提醒您新的工单和消息',
    ios: [],
    android: ['POST_NOTIFICATIONS'],
  },
];

const { version } = JSON.parse(readFileSync('package.json', 'utf8'));

const edits = {
  android() {
    edit('android/app/build.gradle', /versionName ".*"/, `versionName "${version}"`);
    const rows = permissions.flatMap(({ why, android }) => [
      `    <!-- ${why} -->`,
      ...android.map((name) => `    <uses-permission android:name="android.permission.${name}" />`),
    ]);
    edit(
      'android/app/src/main/AndroidManifest.xml',
      '</manifest>',
      `${rows.join('\n')}\n</manifest>`,
    );
  },
  ios() {
    const project = 'ios/App/App.xcodeproj/project.pbxproj';
    edit(project, /MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version};`);
    const info = 'ios/App/App/Info.plist';
    edit(info, '<string>en</string>', '<string>zh-Hans</string>');
    const rows = permissions.flatMap(({ why, ios }) =>
      ios.map((key) => `\t<key>${key}</key>\n\t<string>${why}</string>\n`),
    );
    edit(info, '<dict>\n', `<dict>\n${rows.join('')}`);
  },
};

function edit(file, old, text) {
  const before = readFileSync(file, 'utf8');
  const after = before.replace(old, text);
  if (after === before) throw new Error(`${file} has no ${old}`);
  writeFileSync(file, after);
}

edits[process.argv[2]]();
