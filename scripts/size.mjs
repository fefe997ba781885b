// What a browser loads before the first screen, as it travels.
import { readFileSync } from 'node:fs';
import { brotliCompressSync } from 'node:zlib';

const limit = 180_000;
const root = 'dist/app/browser/';
const page = readFileSync(`${root}index.html`, 'utf8');
const files = new Set(
  [...page.matchAll(/(?:src|href)="([\w-]+\.(?:js|css))"/g)].map(([, file]) => file),
);
const travels = (file) => brotliCompressSync(readFileSync(root + file)).length;
const size = [...files].reduce((sum, file) => sum + travels(file), 0);
console.log(`${files.size} first files, ${Math.round(size / 1000)} kB of ${limit / 1000} kB`);
if (!files.size || size > limit) process.exit(1);
