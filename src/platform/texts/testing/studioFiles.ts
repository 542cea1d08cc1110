import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const sourceFolder = fileURLToPath(new URL('../../../', import.meta.url));

/** Every source file that start-up or a room's door leads to. Tests and what only they use aren't among them. */
export function studioFiles(): string[] {
  const files = new Set(
    readdirSync(sourceFolder, { recursive: true, encoding: 'utf8' })
      .filter((path) => /(^|\/)(index|ui|main)\.tsx?$/.test(path) && !path.includes('testing/'))
      .map((path) => join(sourceFolder, path)),
  );
  for (const file of files) // grows on the way
    for (const [, path] of readFileSync(file, 'utf8').matchAll(/'(\.{1,2}\/[^'\n]+)'/g)) {
      const found = ['', '.ts', '.tsx'].map((ending) => join(dirname(file), path) + ending).find(isSource);
      if (found) files.add(found);
    }
  return [...files];
}

function isSource(path: string): boolean {
  return /\.tsx?$/.test(path) && existsSync(path);
}
