import { readFileSync } from 'node:fs';

// Read before all else, and by versions of Node.js that are too old for what follows: new syntax would end them without this sentence.
const { engines } = JSON.parse(readFileSync(new URL('../package.json', import.meta.url), 'utf8'));
const oldest = engines.node.replace('>=', '');
if (process.versions.node.localeCompare(oldest, 'en', { numeric: true }) < 0) {
  console.error(`The studio needs Node.js ${oldest} or newer. This is ${process.versions.node}.`);
  process.exit(1);
}
