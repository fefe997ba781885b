// `npm start` and `npm test`: bring what is missing, then go step by step.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const steps = {
  start: [serve],
  test: [
    browser,
    script('settings', 'The settings could not be read.'),
    script('lint', 'The code breaks a rule of style; `npx prettier --write .` mends the format.'),
    script('types', 'The types of the gateway or the browser tests do not fit.'),
    script('unit', 'A unit test failed.'),
    script('build', 'The production build failed.'),
    script('size', 'The first files have grown too large.'),
    script('build:dev', 'The development build failed.'),
    script('e2e', 'A browser test failed.'),
  ],
};

install();
for (const step of steps[process.argv[2]]) await step();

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

function install() {
  const installed = 'node_modules/.package-lock.json';
  const current =
    existsSync(installed) && statSync(installed).mtime >= statSync('package-lock.json').mtime;
  if (!current)
    run('npm', ['ci', '--no-audit', '--no-fund'], 'The packages could not be installed.');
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

async function serve() {
  script('settings', 'The settings could not be read.')();
  const parts = ['gateway', 'app'].map((name) =>
    spawn('npm', ['run', '--silent', name], { stdio: 'inherit' }),
  );
  for (const part of parts) part.on('exit', () => parts.forEach((other) => other.kill()));
}
