// Writes the build's settings: the sample's development values, over them those of settings.json
// (or of the file that QORRA_SETTINGS names), over them variables such as QORRA_SERVER_URL.
// The start page gets the services among them, the only ones that it lets the app speak to.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

const read = (file) => JSON.parse(readFileSync(file, 'utf8'));
const named = process.env['QORRA_SETTINGS'];
const own = named ?? (existsSync('settings.json') ? 'settings.json' : undefined);
const settings = { ...read('settings.sample.json'), ...(own && read(own)) };
for (const [name, value] of Object.entries(settings)) {
  const given = process.env[`QORRA_${name.toUpperCase()}`];
  if (given !== undefined) settings[name] = typeof value === 'string' ? given : JSON.parse(given);
}
write('src/environments/settings.json', JSON.stringify(settings, null, 2) + '\n');

const { server_url, crash_report_dsn } = settings;
const services = [server_url, crash_report_dsn].filter(Boolean).map((one) => new URL(one).origin);
const startPage = readFileSync('src/index.html', 'utf8');
write('src/environments/index.html', startPage.replace('{services}', services.join(' ')));

/** An unchanged file keeps its time, so that a running development server doesn't rebuild. */
function write(target, text) {
  if (!existsSync(target) || readFileSync(target, 'utf8') !== text) writeFileSync(target, text);
}
