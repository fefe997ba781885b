// The shells can't be compiled everywhere: at least they are made, and made anew, as they must be.
import { expect, test } from '@playwright/test';
import { execFileSync } from 'node:child_process';
import { cpSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const shells = {
  android: {
    template: 'android-template',
    project: 'app/build.gradle',
    version: ['versionName "1.10.3"', 'versionCode 1010003'],
    config: 'app/src/main/assets/capacitor.config.json',
    server: { errorPath: 'update.html' },
  },
  ios: {
    template: 'ios-pods-template',
    project: 'App/App.xcodeproj/project.pbxproj',
    version: ['MARKETING_VERSION = 1.10.3;', 'CURRENT_PROJECT_VERSION = 1010003;'],
    config: 'App/App/capacitor.config.json',
    server: undefined,
  },
};

for (const [platform, { template, project, version, ...shell }] of Object.entries(shells)) {
  test(`the shell for ${platform} follows the app's version`, ({}, info) => {
    const cwd = info.outputPath();
    const make = (appVersion: string) => {
      writeFileSync(`${cwd}/package.json`, JSON.stringify({ version: appVersion }));
      execFileSync('node', ['scripts/shell.mjs', platform], { cwd });
      return readFileSync(`${cwd}/${platform}/${project}`, 'utf8');
    };
    for (const name of ['scripts', 'shells']) cpSync(name, `${cwd}/${name}`, { recursive: true });
    // What Capacitor makes of it asks for more tools on a Mac.
    const archive = `node_modules/@capacitor/cli/assets/${template}.tar.gz`;
    mkdirSync(`${cwd}/${platform}`);
    execFileSync('tar', ['-xzf', archive, '-C', `${cwd}/${platform}`]);
    const config = `${cwd}/${platform}/${shell.config}`;
    cpSync('capacitor.config.json', config);

    const first = make('1.9.0');
    const second = make('1.10.3');
    for (const text of version) expect(second).toContain(text);
    expect(make('1.9.0')).toBe(first);
    const { server, android } = JSON.parse(readFileSync(config, 'utf8'));
    expect(server).toEqual(shell.server);
    // The shell lets in the oldest web view that the app is built for.
    expect(readFileSync('.browserslistrc', 'utf8')).toContain(
      `Chrome ${android.minWebViewVersion}\n`,
    );
  });
}
