// Writes the build's settings: the sample's development values, over them those of settings.json
// (or of the file that QORRA_SETTINGS names), over them variables such as QORRA_SERVER_URL.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

const read = (file) => JSON.parse(readFileSync(file, 'utf8'));
const named = process.env['QORRA_SETTINGS'];
const own = named ?? (existsSync('settings.json') ? 'settings.json' : undefined);
const settings = { ...read('settings.sample.json'), ...(own && read(own)) };
for (const [name, value] of Object.entries(settings)) {
  const given = process.env[`QORRA_${name.toUpperCase()}`];
  if (given !== undefined) settings[name] = typeof value === 'string' ? given : JSON.parse(given);
}
const text = JSON.stringify(settings, null, 2) + '\n';
const target = 'src/environments/settings.json';
// An unchanged file keeps its time, so that a running development server doesn't rebuild.
if (!existsSync(target) || readFileSync(target, 'utf8') !== text) writeFileSync(target, text);
