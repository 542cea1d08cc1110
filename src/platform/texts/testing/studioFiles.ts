import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path/posix';
import { fileURLToPath } from 'node:url';
import { normalizePath } from 'vite';

/** It and all paths below it are written with `/` on Windows, too. */
export const sourceFolder = normalizePath(fileURLToPath(new URL('../../../', import.meta.url)));

const allFiles = readdirSync(sourceFolder, { recursive: true, encoding: 'utf8' }).map((path) =>
  join(sourceFolder, normalizePath(path)),
);

/** The files with rows: all but the index of each folder that asks for them. */
export function textFiles(): string[] {
  const folders = allFiles
    .filter((path) => path.endsWith('/index.ts') && read(path).includes("'virtual:texts'"))
    .map(dirname);
  return allFiles.filter((path) => folders.includes(dirname(path)) && isSource(path) && !path.endsWith('/index.ts'));
}

/**
 * Every source file that start-up or a door leads to, in the rooms that translate with the platform.
 * Tests and what only they use aren't among them.
 */
export function studioFiles(): string[] {
  const doors = allFiles.filter((path) => /\/(index|ui|main)\.tsx?$/.test(path) && !path.includes('testing/'));
  const files = new Set(doors.filter((path) => !/^design\/(?!host\/|formats\/)/.test(relative(sourceFolder, path))));
  for (const file of files) // grows on the way
    for (const [, path] of read(file).matchAll(/'(\.{1,2}\/[^'\n]+)'/g)) {
      const found = ['', '.ts', '.tsx'].map((ending) => join(dirname(file), path) + ending).find(isSource);
      if (found) files.add(found);
    }
  return [...files];
}

function read(path: string): string {
  return readFileSync(path, 'utf8');
}

function isSource(path: string): boolean {
  return /\.tsx?$/.test(path) && existsSync(path);
}
