import { buildStudio, isStudioBuilt } from './build.js';
import { installPackages } from './packages.js';

installPackages();
// A command for the data leaves the pages of a running studio alone, though the terminal may lack their settings.
const isCommand = process.argv.length > 2;
if (!isCommand || !isStudioBuilt()) await buildStudio();
await import(new URL('../dist/server/main.js', import.meta.url).href);
