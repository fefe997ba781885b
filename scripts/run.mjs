// `npm start`, `npm test` and the phones' shells: bring what is missing, then go step by step.
import { execFile, spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { promisify } from 'node:util';

const settings = script('settings', 'The settings could not be read.');
const build = script('build', 'The production build failed.');
const unit = script('unit', 'A unit test failed.');
const rules = {
  lint: 'The code breaks a rule of style; `npx prettier --write .` mends the format.',
  types: 'The types do not fit.',
  unused: 'Something is unused, or a package is missing in package.json.',
};

const tasks = {
  start: [() => free(3000, 'the gateway'), () => free(4200, 'the app'), settings, serve],
  check: [settings, atOnce(rules), unit],
  test: [
    browser,
    settings,
    atOnce({
      ...rules,
      build: 'The production build failed.',
      'build:dev': 'The development build failed.',
    }),
    script('size', 'The first files have grown too large.'),
    unit,
    script('e2e', 'A browser test failed.'),
  ],
  android: [settings, server, build, () => shell('android')],
  ios: [settings, server, build, () => shell('ios', '--packagemanager', 'CocoaPods')],
};

install();
for (const step of tasks[process.argv[2]]) await step();

function end(message) {
  console.error(`\n${message}`);
  process.exit(1);
}

function run(command, args, message) {
  const { status } = spawnSync(command, args, { stdio: 'inherit' });
  if (status !== 0) end(message);
}

function script(name, message) {
  return () => {
    console.log(`\n# ${name}`);
    run('npm', ['run', '--silent', name], message);
  };
}

/** For what keeps no time: tests get the machine for themselves. */
function atOnce(scripts) {
  return async () => {
    const runs = Object.entries(scripts).map(async ([name, message]) => {
      const tell = ({ stdout, stderr }) => console.log(`\n# ${name}\n${stdout}${stderr}`);
      const options = { maxBuffer: Infinity };
      try {
        tell(await promisify(execFile)('npm', ['run', '--silent', name], options));
      } catch (failure) {
        tell(failure);
        return message;
      }
    });
    const failures = (await Promise.all(runs)).filter(Boolean);
    if (failures.length) end(failures.join('\n'));
  };
}

function install() {
  const installed = 'node_modules/.package-lock.json';
  const current =
    existsSync(installed) && statSync(installed).mtime >= statSync('package-lock.json').mtime;
  // Without the warnings that the tools need a newer Node: it comes with the packages.
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error'];
  if (!current) run('npm', args, 'The packages could not be installed.');
}

function has(command) {
  return spawnSync('which', [command]).status === 0;
}

/** Playwright drives the installed browser. */
function browser() {
  if (process.env['CHROMIUM'] || has('chromium')) return;
  if (!has('apt-get') || process.getuid() !== 0) {
    end('The browser tests need Chromium: install it, or name its path in CHROMIUM.');
  }
  const message = 'Chromium could not be installed.';
  run('apt-get', ['update', '-qq'], message);
  run('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'], message);
}

function free(port, whose) {
  return new Promise((resolve) => {
    const server = createServer();
    server.on('error', () => end(`Port ${port} of ${whose} is taken: end what uses it.`));
    server.listen(port, () => server.close(resolve));
  });
}

function serve() {
  const parts = [
    spawn('node', ['--watch', 'gateway/main.ts'], { stdio: 'inherit' }),
    spawn('ng', ['serve'], { stdio: 'inherit' }),
  ];
  const stop = () => parts.forEach((part) => part.kill());
  for (const part of parts) part.on('exit', stop);
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
}

/** A phone has no development server, and lets the app speak to others encrypted only. */
function server() {
  const { server_url } = JSON.parse(readFileSync('src/environments/settings.json', 'utf8'));
  if (/^https:\/\/.*[^/]$/.test(server_url)) return;
  end(
    `The app on a phone can't reach its server at "${server_url}": name it in QORRA_SERVER_URL, such as https://gateway.example.com`,
  );
}

/** Makes the shell project when there is none yet, else copies the built app into it. */
function shell(platform, ...options) {
  const message = 'The shell could not be made.';
  const args = existsSync(platform) ? ['sync', platform] : ['add', platform, ...options];
  run('npx', ['cap', ...args], message);
  run('node', ['scripts/shell.mjs', platform], message);
}
