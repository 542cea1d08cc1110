import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { installDebianPackages } from './chromium.js';

/** By package: a program or a header file that it brings. */
const packages = { ffmpeg: 'ffmpeg', 'g++': 'g++', 'librlottie-dev': '/usr/include/rlottie.h' };

/** Installs what plays the exported files in tests, where `installDebianPackages` may. Elsewhere the tests that need it are skipped. */
export function installFilePlayers() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const missing = Object.entries(packages)
    .filter(([, file]) => !existsSync(file) && !folders.some((folder) => existsSync(join(folder, file))))
    .map(([name]) => name);
  if (missing.length) installDebianPackages(...missing);
}
