import { buildStudio } from './build.js';
import { installPackages, projectFolder } from './packages.js';

installPackages();
buildStudio();
await import(`${projectFolder}dist/server/main.js`);
